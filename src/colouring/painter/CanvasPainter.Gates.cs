using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Colouring;

public partial class CanvasPainter
{
    internal const string Tinted = "Unlit/TintedTextureShader";

    // This part has the gates of the pools from which tiles borrow.
    public sealed partial class TextureTile
    {
        /// <summary>
        /// Hands out items of the size in the arguments or, without arguments, of the size in <see cref="GateArg_Size"/>.
        /// </summary>
        private abstract class SizedGate<T>(Func<int, T> make, Func<T, int> sizeOf) : Pool<T>.Gate where T : class
        {
            public override T Create(object? args = null) => make(Size(args));

            public override T? Show(T obj, object? args = null, bool force = false)
            {
                if (sizeOf(obj) == Size(args)) return obj;
                if (!force) return null;
                Destroy(obj);
                return Create(args);
            }

            public override void Destroy(T obj)
            {
                if (obj is EngineObject texture) EngineObject.Destroy(texture);
            }

            private static int Size(object? args) => (args as Boxed<int> ?? GateArg_Size).Value;
        }

        /// <summary>Returns 0 for a destroyed texture. No tile is 0 wide, so no tile gets a destroyed texture from the pool.</summary>
        private static int WidthOf(Texture texture) => texture.IsMarked ? 0 : texture.Width;

        private sealed class Gate_RenderTexture() : SizedGate<RenderTexture>(n => RuntimeAssets.MarkGC(new RenderTexture(n, n))!, WidthOf);

        private sealed class Gate_Texture2D() : SizedGate<Texture>(n => RuntimeAssets.MarkGC(new Texture(n, n))!, WidthOf);

        private sealed class Gate_Pixmap() : SizedGate<Pixmap<Color32>>(n => new(n, n), map => map.w);

        /// <summary>Hands out scene objects, but none that was destroyed together with its canvas.</summary>
        private abstract class ObjectGate<T>(bool activates) : Pool<T>.Gate where T : Component
        {
            public override T? Show(T obj, object? args = null, bool force = false)
            {
                if (!IsUsable(obj)) return force ? Show(Create(), args) : null;
                obj.SceneObject.Flags = ObjectFlags.None;
                if (activates) obj.SceneObject.SetActive(true);
                return obj;
            }

            public override void Hide(T obj)
            {
                if (!IsUsable(obj)) return;
                obj.Transform.SetParent(null);
                obj.SceneObject.SetActive(false);
                obj.SceneObject.Flags = ObjectFlags.Hidden;
                // The testers' tools may have outlined the tile, and its next user must not inherit the outline.
                EngineObject.DestroyNow(obj.GetComponent<LineRenderer>());
            }

            private static bool IsUsable(T obj) => !obj.IsMarked && !obj.SceneObject.IsMarked;
        }

        private sealed class Gate_Transform() : ObjectGate<Transform>(activates: true)
        {
            public override Transform Create(object? args = null)
            {
                var tile = new SceneObject("");
                tile.AddComponent<MeshFilter>().SharedMesh = OwnedAssets.Keep(tile, "quad", new Mesh());
                tile.AddComponent<MeshRenderer>().SharedMaterial = OwnedAssets.Keep(tile, "paint", new Material(Tinted));
                return tile.Transform;
            }

            public override void Destroy(Transform obj) => EngineObject.Destroy(obj ? obj.SceneObject : null);
        }

        /// <summary>
        /// Hands out the cameras of tiles. A camera stays inactive, because it is needed only in frames in which its tile has changed.
        /// </summary>
        private sealed class Gate_TexturePainter() : ObjectGate<TexturePainter>(activates: false)
        {
            public override TexturePainter Create(object? args = null) => TexturePainter.Create();
            public override void Destroy(TexturePainter obj) => obj.Dispose();
        }
    }
}
