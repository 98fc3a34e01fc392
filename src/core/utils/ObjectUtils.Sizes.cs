using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

// Measures the box of a whole hierarchy, and the size of a pixel.
public static partial class ObjectUtils
{
    /// <summary>
    /// Measures the box of everything that the hierarchy shows, in the space of <paramref name="tfm"/>. Returns how many points were
    /// measured. When the hierarchy shows nothing, the box stays as it is.
    /// </summary>
    public static int UpdateBounds(Transform tfm, ref Bounds bounds, bool use_verts = true, bool include_self = true) =>
        UpdateBounds(tfm, tfm.WorldToLocal, ref bounds, use_verts, include_self);

    /// <summary>The matrix converts from world space to the space of the box.</summary>
    public static int UpdateBounds(Transform tfm, Matrix4 matrix, ref Bounds bounds, bool use_verts = true, bool include_self = true)
    {
        var count = 0;
        UpdateBounds(tfm, matrix, ref bounds, ref count, use_verts, include_self);
        return count;
    }

    /// <summary>Grows the box, and adds the number of measured points to the count. When the count is 0, the box begins anew.</summary>
    public static void UpdateBounds(Transform tfm, Matrix4 matrix, ref Bounds bounds, ref int count, bool use_verts = true,
        bool include_self = true)
    {
        if (include_self) Measure(tfm, matrix, ref bounds, ref count, use_verts);
        for (var i = 0; i < tfm.ChildCount; i++) UpdateBounds(tfm.GetChild(i), matrix, ref bounds, ref count, use_verts);
    }

    /// <summary>The width and height of a pixel in the space of <paramref name="tfm"/>, or in the world when it is null.</summary>
    public static Vector2 PixelSize(Camera cam, Transform? tfm = null)
    {
        var pixels = cam.PixelRect;
        return StepSizes(tfm, cam.ViewportToWorld(Vector3.Zero), cam.ViewportToWorld(new(1 / pixels.width, 0, 0)),
            cam.ViewportToWorld(new(0, 1 / pixels.height, 0)));
    }

    /// <summary>
    /// On a canvas in the world, a pixel is as large as the main camera shows it. On any other canvas, a pixel is one unit.
    /// </summary>
    public static Vector2 PixelSize(Canvas? canvas, Rectangle? rtfm = null)
    {
        if (!canvas) return Vector2.Zero;
        if (canvas.Mode != CanvasMode.World) return StepSizes(rtfm, Vector3.Zero, Vector3.Right, Vector3.Up);
        return Camera.Main is { } camera ? PixelSize(camera, rtfm) : Vector2.Zero;
    }

    private static Vector2 StepSizes(Transform? tfm, Vector3 start, Vector3 right, Vector3 up)
    {
        if (tfm)
        {
            start = tfm.InverseTransformPoint(start);
            right = tfm.InverseTransformPoint(right);
            up = tfm.InverseTransformPoint(up);
        }
        return new Vector2(Vector3.Distance(start, right), Vector3.Distance(start, up));
    }

    private static void Measure(Transform tfm, Matrix4 matrix, ref Bounds bounds, ref int count, bool use_verts)
    {
        switch (tfm.GetComponent<Renderer>())
        {
            case MeshRenderer when tfm.GetComponent<MeshFilter>() is { } filter:
                MeshUtils.UpdateBounds(filter, matrix, ref bounds, ref count, use_verts);
                break;
            case SkinnedMeshRenderer skin:
                MeshUtils.UpdateBounds(skin, matrix, ref bounds, ref count, use_verts);
                break;
            case SpriteRenderer sprite:
                MeshUtils.UpdateBounds(sprite, matrix, ref bounds, ref count, use_verts);
                break;
            // Outside of the interface, a caption has no rectangle, so its letters count.
            case RichTextBase text when tfm is not Rectangle:
                MeshUtils.UpdateBounds(text, matrix, ref bounds, ref count);
                break;
            // With any other renderer or with none, a Rectangle counts with its whole area. A MeshRenderer without a MeshFilter does not
            // count.
            case not MeshRenderer when tfm is Rectangle rectangle:
                MeshUtils.UpdateBounds(rectangle, matrix, ref bounds, ref count);
                break;
        }
    }
}
