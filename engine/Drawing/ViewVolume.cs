namespace Kelvo.Engine;

/// <summary>The space that a camera can see, as six planes.</summary>
internal readonly struct ViewVolume
{
    private readonly Vector4 left, right, bottom, top, near, far;

    public ViewVolume(in Matrix4 viewProjection)
    {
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
    private static bool Inside(in Vector4 p, in Bounds b) =>
        p.x * b.center.x + p.y * b.center.y + p.z * b.center.z + p.w
        + MathF.Abs(p.x) * b.extents.x + MathF.Abs(p.y) * b.extents.y + MathF.Abs(p.z) * b.extents.z >= 0;
}
