using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

// Tests whether a pointer or ray hits the picture that an object shows. Transparent pixels are not hit.
public static partial class ObjectUtils
{
    /// <summary>
    /// Tests the mouse position. <paramref name="alpha"/> is the least opacity that a pixel needs to be hit. With 0, every visible pixel
    /// can be hit. With a negative number or NaN, the whole box can be hit.
    /// </summary>
    public static bool DetectSpriteCollision(Transform transform, float alpha, Camera? cam = null) =>
        DetectSpriteCollision(transform, alpha, Input.MousePosition, cam);

    /// <summary>Tests a position on the screen. When no camera is given, the main camera is used.</summary>
    public static bool DetectSpriteCollision(Transform transform, float alpha, Vector2 screen_pos, Camera? cam = null)
    {
        if (!cam) cam = Camera.Main;
        return cam && DetectSpriteCollision(transform, alpha, cam.ScreenRay(screen_pos), cam.Far - cam.Near, bounds: default, ownBox: true);
    }

    /// <summary>
    /// Tests whether the ray passes through an opaque pixel of the object. Most objects are flat pictures, so only x and y count. An object
    /// with a mesh collider need not be flat. The ray must then also hit the collider, and the pixel at the hit is tested. The picture
    /// fills the box <paramref name="bounds"/>, which is in local space. With <paramref name="ownBox"/>, it fills the object's own box
    /// instead, if the object has one.
    /// </summary>
    public static bool DetectSpriteCollision(Transform transform, float alpha, Ray ray, float distance, Bounds bounds, bool ownBox = false)
    {
        if (!transform.SceneObject.ActiveInHierarchy) return false;
        // A picture without a size is invisible. In its local space, every ray would begin in the middle of the picture.
        if (transform.WorldScale is { x: 0 } or { y: 0 }) return false;
        var collider = transform.GetComponent<Collider>();
        var renderer = transform.GetComponent<Renderer>();
        var (box, point) = HitBox(transform, ray, bounds, ownBox, renderer, collider);
        var uv = (point - box.Min).To2D().Div(box.Size.To2D());
        // In a box without a size, the shares are not numbers, and nothing is hit.
        if (uv is not { x: >= 0 and <= 1, y: >= 0 and <= 1 }) return false;
        if (collider is MeshCollider { Alive: true })
        {
            if (!collider.Raycast(ray, distance, out var hit)) return false;
            uv = hit.Uv;
        }
        if (alpha < 0 || float.IsNaN(alpha)) return true;
        return renderer && renderer.Enabled && IsOpaque(transform, renderer, uv, alpha);
    }

    /// <summary>Gives the box that is tested, and the point of the ray in the space of this box.</summary>
    private static (Bounds box, Vector3 point) HitBox(
        Transform transform, Ray ray, Bounds given, bool ownBox, Renderer? renderer, Collider? collider)
    {
        var localPoint = transform.InverseTransformPoint(PointOnPlane(transform, ray));
        if (!ownBox) return (given, localPoint);
        // These boxes are in local space, so that turned and mirrored pictures and captions are hit where they are visible.
        if (GetMesh(transform.SceneObject) is { Alive: true } mesh) return (mesh.Bounds, localPoint);
        if (renderer is SpriteRenderer sprite) return (sprite.Box.ToBounds(), localPoint);
        if (renderer is Graphic graphic) return (graphic.LocalBounds, localPoint);
        // The boxes of other renderers and of colliders are in world space.
        if (renderer) return (renderer.Bounds, ray.origin);
        if (collider) return (collider.Bounds, ray.origin);
        // The object has no box of its own. Old callers expect that the given box then counts as a box in world space.
        return (given, ray.origin);
    }

    /// <summary>
    /// The point where the ray passes through the plane of a flat picture. When the picture is turned over like a card, its x and y differ
    /// from those at the beginning of the ray.
    /// </summary>
    private static Vector3 PointOnPlane(Transform transform, Ray ray)
    {
        var normal = Vector3.Cross(transform.TransformVector(Vector3.Right), transform.TransformVector(Vector3.Up));
        var distance = Vector3.Dot(transform.Position - ray.origin, normal) / Vector3.Dot(ray.direction, normal);
        return ray.GetPoint(distance);
    }

    private static bool IsOpaque(Transform transform, Renderer renderer, Vector2 uv, float alpha)
    {
        // The texture of a caption holds the letters of its font, and not what the caption shows.
        if (renderer is RichTextBase) return true;
        if (renderer.SharedMaterial is not { Alive: true } material || !material.Has("_MainTex")) return true;
        var shown = material.MainTexture ?? PictureOf(renderer);
        if (shown is not { Alive: true } texture || texture is RenderTexture) return true;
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

    /// <summary>Many images and sprites share one material without a texture, and each shows its own picture with it.</summary>
    private static Texture? PictureOf(Renderer renderer) => renderer switch
    {
        Image image => image.Picture,
        SpriteRenderer sprite => sprite.Sprite,
        _ => null,
    };
}
