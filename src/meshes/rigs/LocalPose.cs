using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Constraints;

/// <summary>The position, rotation and scale of an object below its parent, or the change between two such poses.</summary>
public readonly record struct LocalPose(Vector3 Position, Quaternion Rotation, Vector3 Scale)
{
    public static LocalPose Identity => new(Vector3.Zero, Quaternion.Identity, Vector3.One);

    public Matrix4 Matrix => Matrix4.TRS(Position, Rotation, Scale);

    public static LocalPose Of(Transform t) => new(t.LocalPosition, t.LocalRotation, t.LocalScale);

    /// <summary>A mirrored matrix gives a negative z scale. If the x or y scale is 0, the rotation is the identity.</summary>
    public static LocalPose Of(in Matrix4 m)
    {
        Vector3 right = m.GetColumn(0), up = m.GetColumn(1), forward = ForwardOf(m);
        var normal = Vector3.Cross(right, up);
        var sign = Vector3.Dot(normal, forward) < 0 ? -1 : 1;
        var rotation = normal.SqrMagnitude > 0 ? Quaternion.LookRotation(forward * sign, up) : Quaternion.Identity;
        return new(m.Position, rotation, new(right.Magnitude, up.Magnitude, m.GetColumn(2).Magnitude * sign));
    }

    /// <summary>
    /// The local-to-world matrix, but each scale of 0 counts as 1. An object that has yet to appear often has the scale 0, and in its own
    /// matrix all its points are one.
    /// </summary>
    public static Matrix4 FullSizeMatrix(Transform? t)
    {
        var matrix = Matrix4.Identity;
        for (; t; t = t.Parent) matrix = (Of(t) with { Scale = FullSize(t.LocalScale) }).Matrix * matrix;
        return matrix;
    }

    /// <summary>
    /// Returns the pose that looks the same, but is mirrored along the same axes as the other pose. A flipped picture can have a negative
    /// x scale, or a negative z scale and half a turn, and a blend of these two would be a flat picture.
    /// </summary>
    public LocalPose MirroredLike(LocalPose other)
    {
        var signs = new Vector3(MathF.CopySign(1, other.Scale.x), MathF.CopySign(1, other.Scale.y), MathF.CopySign(1, other.Scale.z));
        var unmirrored = Of(Matrix * Matrix4.Scale(signs));
        return unmirrored with { Scale = unmirrored.Scale.Mul(signs) };
    }

    /// <summary>The change from a rest pose to this one.</summary>
    public LocalPose Since(LocalPose rest) => new(Position - rest.Position, rest.Rotation.Inverse * Rotation, Scale.Div(rest.Scale));

    public void ApplyTo(Transform t)
    {
        t.LocalPosition = Position;
        t.LocalRotation = Rotation;
        t.LocalScale = Scale;
    }

    /// <summary>
    /// The direction of the z axis. A picture that was scaled with two numbers has the z scale 0, and then looks at right angles to its
    /// plane, away from the camera.
    /// </summary>
    internal static Vector3 ForwardOf(in Matrix4 m)
    {
        Vector3 forward = m.GetColumn(2);
        if (forward.SqrMagnitude > 0) return forward;
        var normal = Vector3.Cross(m.GetColumn(0), m.GetColumn(1));
        return normal.z < 0 ? -normal : normal;
    }

    internal static bool IsFinite(Vector3 v) => float.IsFinite(v.x + v.y + v.z);
    internal static bool IsFinite(Quaternion q) => float.IsFinite(q.x + q.y + q.z + q.w);

    private static Vector3 FullSize(Vector3 scale) => new(FullSize(scale.x), FullSize(scale.y), FullSize(scale.z));
    private static float FullSize(float scale) => scale == 0 ? 1 : scale;
}
