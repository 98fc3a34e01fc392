using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

// Whether a pointer or ray meets what an object shows, transparent pixels left out.
public static partial class ObjectUtils
{
    /// <summary>
    /// Tests the place of the mouse. <paramref name="alpha"/> is the least opacity that counts as a hit; with 0 every visible pixel counts,
    /// and below 0 (or with NaN) the whole box.
    /// </summary>
    public static bool DetectSpriteCollision(Transform transform, float alpha, Camera? cam = null) =>
        DetectSpriteCollision(transform, alpha, Input.MousePosition, cam);

    /// <summary>Tests a place on the screen, seen by the given camera or else the main one.</summary>
    public static bool DetectSpriteCollision(Transform transform, float alpha, Vector2 screen_pos, Camera? cam = null)
    {
        if (!cam) cam = Camera.Main;
        return cam && DetectSpriteCollision(transform, alpha, cam.ScreenRay(screen_pos), cam.Far - cam.Near, default, ownBox: true);
    }

    /// <summary>
    /// Tests whether the ray begins over the box, seen along z, and then the pixel there. The box is the given one, which is in local
    /// space, or with the flag the object's own.
    /// </summary>
    public static bool DetectSpriteCollision(Transform transform, float alpha, Ray ray, float distance, Bounds bounds, bool ownBox = false)
    {
        if (!transform.SceneObject.ActiveInHierarchy) return false;
        var collider = transform.GetComponent<Collider>();
        var renderer = transform.GetComponent<Renderer>();
        var (box, origin) = HitBox(transform, ray.origin, bounds, ownBox, renderer, collider);
        var uv = (origin - box.Min).To2D().Div(box.Size.To2D());
        if (uv.x > 1 || uv.x < 0 || uv.y > 1 || uv.y < 0) return false;
        if (collider is MeshCollider { Alive: true })
        {
            if (!collider.Raycast(ray, distance, out var hit)) return false;
            uv = hit.Uv;
        }
        if (alpha < 0 || float.IsNaN(alpha)) return true;
        return renderer && renderer.Enabled && IsOpaque(transform, renderer, uv, alpha);
    }

    /// <summary>
    /// Gives the box and the ray's origin in the same space. The given box and that of a mesh are in local space, all others in the world.
    /// </summary>
    private static (Bounds box, Vector3 origin) HitBox(
        Transform transform, Vector3 origin, Bounds given, bool ownBox, Renderer? renderer, Collider? collider)
    {
        var local = transform.InverseTransformPoint(origin);
        if (!ownBox) return (given, local);
        if (GetMesh(transform.SceneObject) is { Alive: true } mesh) return (mesh.Bounds, local);
        if (renderer) return (renderer.Bounds, origin);
        return (collider ? collider.Bounds : given, origin);
    }

    private static bool IsOpaque(Transform transform, Renderer renderer, Vector2 uv, float alpha)
    {
        if (renderer.SharedMaterial is not { Alive: true } material || !material.Has("_MainTex")) return true;
        if (material.MainTexture is not { Alive: true } texture || texture is RenderTexture) return true;
        try
        {
            var pixel = texture.Filter == TextureFilter.Point
                ? texture.GetPixel((int)(uv.x * texture.Width), (int)(uv.y * texture.Height))
                : texture.GetPixelBilinear(uv.x, uv.y);
            return alpha > 0 ? pixel.a >= alpha : pixel.a > 0;
        }
        catch (TextureNotReadableException)
        {
            if (Game.DebugBuild)
                EngineConsole.Error($"Collision detection warning: {transform.Name} has unreadable texture {texture.Name}");
            return true;
        }
    }
}
