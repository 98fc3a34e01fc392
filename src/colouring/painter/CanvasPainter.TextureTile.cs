using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Colouring;

public partial class CanvasPainter
{
    /// <summary>One square of the canvas. All that it holds is borrowed from pools.</summary>
    public sealed partial class TextureTile
    {
        public static Color32 BackgroundColor = new(127, 127, 127);
        public static TextureFilter filter_mode = TextureFilter.Point;

        /// <summary>The width and height, in pixels, of the items that the pools hand out next.</summary>
        public static readonly Boxed<int> GateArg_Size = new(64);
        public static readonly Pool<RenderTexture> Pool_RenderTexture = NewPool("RenderTexture", new Gate_RenderTexture());
        public static readonly Pool<Texture> Pool_Texture2D = NewPool("Texture2D", new Gate_Texture2D());
        public static readonly Pool<Pixmap<Color32>> Pool_Pixmap = NewPool("Pixmap", new Gate_Pixmap());
        public static readonly Pool<Transform> Pool_Transform = NewPool("Transform", new Gate_Transform());
        public static readonly Pool<TexturePainter> Pool_TexturePainter = NewPool("TexturePainter", new Gate_TexturePainter());

        public RenderTexture? texture_front_rt, texture_back_rt;
        public Texture? texture_front_2d, texture_back_2d;
        public Pixmap<Color32>? pixmap;
        public Transform? tfm;
        public Mesh? mesh;
        public Material? material;
        public TexturePainter? tex_painter;
        public int tx, ty, size;
        public bool is_dirty;

        public TextureTile(int tx, int ty, int size, Transform? parent, Material mat) => Init(tx, ty, size, parent, mat);

        public Texture? texture_front => texture_front_rt ?? texture_front_2d;
        public Texture? texture_back => texture_back_rt ?? texture_back_2d;
        public Renderer? Renderer { get; private set; }

        /// <summary>The canvas position of the tile's lower left pixel.</summary>
        public Vector2i Origin => OriginOf(new(tx, ty), size);

        public void Init(int tx, int ty, int size, Transform? parent, Material mat)
        {
            this.tx = tx;
            this.ty = ty;
            this.size = size;
            is_dirty = false;

            // Take() would also hand out objects that were destroyed together with their canvas. Take(args) skips them.
            tfm = Pool_Transform.Take(args: null);
            tfm.SceneObject.Name = FormattableString.Invariant($"{tx},{ty}");
            Renderer = tfm.GetComponent<Renderer>()!;
            Renderer.Enabled = true;
            mesh = tfm.GetComponent<MeshFilter>()!.SharedMesh!;
            material = Renderer.SharedMaterial!;

            // The quad runs from the middle of the first texel to the middle of the last, so that neighbours join without a seam.
            Rect place = new(Origin.x, Origin.y, size - 1, size - 1), texels = new(0.5f / size, 0.5f / size, 1 - 1f / size, 1 - 1f / size);
            mesh.Clear();
            MeshUtils.SetSpriteMesh(mesh, matrix: null, place, ipos: 0, uv: texels, uv1: place);
            mesh.RecalculateBounds();
            ObjectUtils.ResetToParent(tfm, parent);
            tfm.SceneObject.Layer = parent?.SceneObject.Layer ?? 0;
            ObjectUtils.CopyMaterial(mat, material);
        }

        public void InitTextures(bool use_render, bool use_back, bool use_pixmap)
        {
            GateArg_Size.Value = size;
            if (use_render)
            {
                texture_front_rt = Take(Pool_RenderTexture);
                texture_back_rt = use_back ? Take(Pool_RenderTexture) : null;
            }
            else
            {
                texture_front_2d = Take(Pool_Texture2D);
                texture_back_2d = use_back ? Take(Pool_Texture2D) : null;
            }
            material!.MainTexture = texture_front;
            // Paint is either drawn into a pixel map, or by a camera straight into the texture.
            if (use_pixmap)
            {
                pixmap = Pool_Pixmap.Take(GateArg_Size);
                pixmap.Fill(BackgroundColor with { a = 0 });
            }
            else
            {
                tex_painter = Pool_TexturePainter.Take(GateArg_Size);
                tex_painter.Init(this);
            }
        }

        /// <summary>
        /// Copies the part of a pixel map that lies on this tile. The map's lower left corner is at canvas position (x, y).
        /// </summary>
        public void Blit(Pixmap<Color32> pm, int x, int y) => pixmap?.Blit(pm, x - Origin.x, y - Origin.y);

        /// <summary>Reads the lower left corner of the current render target into the tile's texture.</summary>
        public void GrabFront() => Engine.Graphics.ReadInto(texture_front_2d!, new(0, 0, size, size));

        public void Dispose()
        {
            // Release returns null. The tile then no longer holds what another tile may take from the pool.
            tex_painter = Pool_TexturePainter.Release(tex_painter);
            tfm = Pool_Transform.Release(tfm);
            mesh = null;
            material = null;
            Renderer = null;
            texture_front_rt = Pool_RenderTexture.Release(texture_front_rt);
            texture_back_rt = Pool_RenderTexture.Release(texture_back_rt);
            texture_front_2d = Pool_Texture2D.Release(texture_front_2d);
            texture_back_2d = Pool_Texture2D.Release(texture_back_2d);
            pixmap = Pool_Pixmap.Release(pixmap);
        }

        private static T Take<T>(Pool<T> pool) where T : Texture
        {
            var texture = pool.Take(GateArg_Size);
            texture.Filter = filter_mode;
            texture.Wrap = TextureWrap.Clamp;
            return texture;
        }

        /// <summary>With an infinite decay, the pool never destroys released items, so the next canvas can use them again.</summary>
        private static Pool<T> NewPool<T>(string kind, Pool<T>.Gate gate) where T : class =>
            new(gate, $"CanvasPainter.TextureTile[{kind}]", decay: float.PositiveInfinity);
    }
}
