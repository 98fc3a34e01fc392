using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace Kelvo.ToolKit.Content;

/// <summary>A flat picture of objects as they stand: measure them, draw them once, and show the texture on a quad.</summary>
public static class Snapshot
{
    /// <summary>Graphs put objects on this layer before they photograph them.</summary>
    public const int Layer = 10;

    private const int LargestSide = 4096;
    private static readonly int OutlineSize = Shader.PropertyId("_OutlineSize");

    /// <summary>
    /// A world box around the object's position and all that it and its descendants draw. The box is flat and lies at the object's depth.
    /// </summary>
    public static Bounds Measure(SceneObject root) => Widen(new(root.Transform.Position, Vector3.Zero), root);

    /// <summary>Pictures usually become sharp some frames later, which is too late for a snapshot of them.</summary>
    public static void Sharpen(SceneObject root)
    {
        foreach (var picture in root.GetComponentsInChildren<Picture>()) picture.Sharpen(atOnce: true);
    }

    /// <summary>Grows a box in x and y over all renderers of the tree, inactive ones included.</summary>
    public static Bounds Widen(Bounds box, SceneObject root)
    {
        foreach (var part in Subtree.Of(root))
        {
            if (part.GetComponent<Renderer>() is not { } renderer) continue;
            var drawn = DrawnBox(renderer);
            box.Encapsulate(drawn.Min with { z = box.center.z });
            box.Encapsulate(drawn.Max with { z = box.center.z });
        }
        return box;
    }

    /// <summary>
    /// Draws the box on a clear background. Returns null for an empty box or an empty texture. The caller has to free the texture.
    /// <paramref name="adjust"/> may change the camera before the camera draws.
    /// </summary>
    /// <param name="texels">The size of the texture. Without it, the texture has one texel per unit of the box.</param>
    public static RenderTexture? Draw(Bounds box, string name, int cullingMask = 1 << Layer, float distance = 500,
        Vector2? texels = null, Action<Camera>? adjust = null)
    {
        if (Aim(box, name, cullingMask, distance, texels) is not { } camera) return null;
        try
        {
            adjust?.Invoke(camera);
            camera.Render();
            return camera.TargetTexture;
        }
        finally { EngineObject.DestroyNow(camera.SceneObject); }
    }

    /// <summary>
    /// Makes a camera that draws the box into a new texture in every frame. Returns null for an empty box or an empty texture. The caller
    /// has to free the camera and the texture.
    /// </summary>
    /// <param name="texels">The size of the texture. Without it, the texture has one texel per unit of the box.</param>
    public static Camera? Aim(Bounds box, string name, int cullingMask, float distance, Vector2? texels = null)
    {
        var size = box.Size;
        if (IsEmpty(size)) return null;
        var sides = texels ?? (Vector2)size;
        if (IsEmpty(sides)) return null;
        // The random numbers tell the snapshots of one object apart.
        var texture = new RenderTexture(Side(sides.x), Side(sides.y), depthBits: 16, "NewRenTex" + name + Rng.Range(-9000, 9000));
        var camera = new SceneObject("rendCamFor" + name + Rng.Range(-9000, 9000)).AddComponent<Camera>();
        camera.Transform.Position = box.center + new Vector3(0, 0, -distance);
        camera.Size = size.y / 2;
        camera.Aspect = size.x / size.y;
        // At the usual distance of 500, things more than 200 units in front of the box are not drawn, for old scenes.
        camera.Near = 300;
        camera.Far = 100000;
        camera.Background = Color.Clear;
        camera.CullingMask = cullingMask;
        camera.TargetTexture = texture;
        return camera;
    }

    /// <summary>Returns what a camera sees as a readable texture. The camera's settings stay the same.</summary>
    public static Texture Photograph(Camera camera, int width, int height)
    {
        var target = camera.TargetTexture;
        var clear = camera.Clear;
        var film = new RenderTexture(Side(width), Side(height), depthBits: 32);
        camera.TargetTexture = film;
        camera.Clear = ClearMode.Color;
        try { camera.Render(); }
        finally
        {
            camera.TargetTexture = target;
            camera.Clear = clear;
        }
        return ReadAndFree(film);
    }

    /// <summary>Copies the drawing into a readable texture and frees the drawing.</summary>
    public static Texture ReadAndFree(RenderTexture drawing)
    {
        var texture = new Texture(drawing.Width, drawing.Height) { IsPicture = true, Wrap = TextureWrap.Clamp };
        texture.SetPixels(drawing.Read());
        EngineObject.DestroyNow(drawing);
        return texture;
    }

    /// <summary>A rectangle for the whole texture, its centre at the offset.</summary>
    public static Mesh Quad(Vector2 size, Vector3 offset, string name)
    {
        var x = size.x / 2;
        var y = size.y / 2;
        return new Mesh(name)
        {
            Vertices = [offset + new Vector3(-x, -y), offset + new Vector3(-x, y), offset + new Vector3(x, y), offset + new Vector3(x, -y)],
            Uv = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
            Triangles = [0, 1, 2, 0, 2, 3],
        };
    }

    /// <summary>
    /// Makes the object show the texture on the quad. The texture, the quad and the material are freed with the object, or when the object
    /// shows another snapshot.
    /// </summary>
    public static void Show(SceneObject holder, Texture texture, Mesh quad, Material material)
    {
        material.MainTexture = OwnedAssets.Keep(holder, "snapshot", texture);
        holder.GetOrAddComponent<MeshFilter>().SharedMesh = OwnedAssets.Keep(holder, "snapshot quad", quad);
        holder.GetOrAddComponent<MeshRenderer>().Material = OwnedAssets.Keep(holder, "snapshot material", material);
    }

    /// <summary>Returns the number of texels for a length: at least 1, and at most the size that every GPU supports.</summary>
    public static int Side(float units) => (int)Math.Clamp(units, 1, LargestSide);

    /// <summary>Bounds enclose neither the outline of a picture nor the outline and drop shadow of a caption.</summary>
    private static Bounds DrawnBox(Renderer renderer)
    {
        // A rounded rectangle follows its size and its words only when it is drawn, which is too late for the box.
        renderer.GetComponent<RoundRectMesh>()?.Refresh();
        var box = renderer.Bounds;
        if (renderer is RichTextBase caption)
        {
            // The corners of the letters leave room for both.
            foreach (var corner in caption.Vertices) box.Encapsulate(caption.Transform.TransformPoint(corner));
        }
        else if (renderer.SharedMaterial is { } look && look.Has(OutlineSize))
        {
            var outline = look.GetFloat(OutlineSize) * MathF.Abs(renderer.Transform.WorldScale.y);
            box.Expand(2 * outline);
        }
        return box;
    }

    private static bool IsEmpty(Vector2 size) => size.x <= 0 || size.y <= 0;
}
