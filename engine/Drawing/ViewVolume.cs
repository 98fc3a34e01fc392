namespace Kelvo.Engine;

/// <summary>The space that a camera can see, as six planes.</summary>
internal readonly struct ViewVolume
{
    private readonly Vector4 left, right, bottom, top, near, far;

    public ViewVolume(in Matrix4 viewProjection)
    {
        // The matrix maps visible points to an x, y and z between −w and w. Each of these six limits is a plane.
        var w = viewProjection.GetRow(3);
        Vector4 x = viewProjection.GetRow(0), y = viewProjection.GetRow(1), z = viewProjection.GetRow(2);
        left = w + x;
        right = w - x;
        bottom = w + y;
        top = w - y;
        near = w + z;
        far = w - z;
    }

    public bool Touches(in Bounds b) =>
        Inside(left, b) && Inside(right, b) && Inside(bottom, b) && Inside(top, b) && Inside(near, b) && Inside(far, b);

    /// <summary>Returns false only when the whole box lies on the outer side of the plane.</summary>
    private static bool Inside(in Vector4 plane, in Bounds b)
    {
        var center = plane.x * b.center.x + plane.y * b.center.y + plane.z * b.center.z + plane.w;
        var reach = MathF.Abs(plane.x) * b.extents.x + MathF.Abs(plane.y) * b.extents.y + MathF.Abs(plane.z) * b.extents.z;
        return center + reach >= 0;
    }
}
