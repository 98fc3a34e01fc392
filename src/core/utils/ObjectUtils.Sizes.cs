using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

// The box of a whole hierarchy and the size of a pixel, in any space.
public static partial class ObjectUtils
{
    /// <summary>
    /// Gives the box of all that the hierarchy shows, in the transform's space, and returns how many points were measured. When there are
    /// none, the box stays as it is.
    /// </summary>
    public static int UpdateBounds(Transform tfm, ref Bounds bounds, bool use_verts = true, bool include_self = true) =>
        UpdateBounds(tfm, tfm.WorldToLocal, ref bounds, use_verts, include_self);

    /// <summary>The matrix leads from the world to the space of the box.</summary>
    public static int UpdateBounds(Transform tfm, Matrix4 matrix, ref Bounds bounds, bool use_verts = true, bool include_self = true)
    {
        var count = 0;
        UpdateBounds(tfm, matrix, ref bounds, ref count, use_verts, include_self);
        return count;
    }

    /// <summary>Grows the box. When the count of points so far is 0, the first point replaces the box.</summary>
    public static void UpdateBounds(Transform tfm, Matrix4 matrix, ref Bounds bounds, ref int count, bool use_verts = true,
        bool include_self = true)
    {
        if (include_self) Measure(tfm, matrix, ref bounds, ref count, use_verts);
        for (var i = 0; i < tfm.ChildCount; i++) UpdateBounds(tfm.GetChild(i), matrix, ref bounds, ref count, use_verts);
    }

    /// <summary>The width and height of a pixel in the world, or in the transform's space.</summary>
    public static Vector2 PixelSize(Camera cam, Transform? tfm = null)
    {
        var pixels = cam.PixelRect;
        return StepSizes(tfm, cam.ViewportToWorld(Vector3.Zero), cam.ViewportToWorld(new(1 / pixels.width, 0, 0)),
            cam.ViewportToWorld(new(0, 1 / pixels.height, 0)));
    }

    /// <summary>A canvas on the screen has one unit for each pixel; one in the world is seen by the main camera.</summary>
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
            // A rectangle of the interface counts with its whole area, even when it shows nothing itself, but not when its mesh is missing.
            case not MeshRenderer when tfm is Rectangle rectangle:
                MeshUtils.UpdateBounds(rectangle, matrix, ref bounds, ref count);
                break;
        }
    }
}
