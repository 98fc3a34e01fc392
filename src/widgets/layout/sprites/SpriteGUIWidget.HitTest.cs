using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

// Finds out whether the pointer is on the widget.
public sealed partial class SpriteGUIWidget
{
    private const float OpaqueAlpha = 0.25f;

    public bool DetectCollision(Ray ray, float distance)
    {
        if (CollisionMode == CollisionModes.None || !SceneObject.ActiveInHierarchy) return false;
        // In the local space of a widget without a size, every ray would begin in the middle of the widget.
        if (Transform.WorldScale is { x: 0 } or { y: 0 }) return false;
        if (TouchedAt(ray, distance) is not { } uv) return false;
        return CollisionMode == CollisionModes.Geometry || IsOpaque(uv);
    }

    /// <summary>
    /// Gives the touched place in texture coordinates, or null if the ray misses the widget. A widget without a mesh collider is flat and
    /// faces the ray, so the touched place has the same x and y as the ray's origin.
    /// </summary>
    private Vector2? TouchedAt(Ray ray, float distance)
    {
        if (GetComponent<Collider>() is MeshCollider collider) return collider.Raycast(ray, distance, out var hit) ? hit.Uv : null;
        var box = GetBounds();
        var at = Transform.InverseTransformPoint(ray.origin);
        var uv = new Vector2((at.x - box.Min.x) / box.Size.x, (at.y - box.Min.y) / box.Size.y);
        return uv is { x: >= 0 and <= 1, y: >= 0 and <= 1 } ? uv : null;
    }

    private bool IsOpaque(Vector2 uv)
    {
        if (GetComponent<Renderer>() is not { Enabled: true } renderer) return false;
        // The texture of a caption holds all letters of the font, so it does not tell which places are opaque.
        if (renderer is RichTextBase) return true;
        if (renderer.SharedMaterial?.MainTexture is not { } texture || texture is RenderTexture) return true;
        if (texture.Readable) return texture.GetPixelBilinear(uv.x, uv.y).a >= OpaqueAlpha;
        if (Game.DebugBuild) EngineConsole.Error($"GUI widget selection failed: {Name} has unreadable texture {texture.Name}");
        return true;
    }
}
