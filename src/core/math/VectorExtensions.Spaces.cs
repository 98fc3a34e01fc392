using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

// The Transform methods convert points and directions from the local space of tfm to the local space of other. The Inverse methods convert
// from other to tfm. When other is null, it stands for the world.
public static partial class VectorExtensions
{
    public static Vector3 TransformPoint(this Transform tfm, Vector3 v, Transform? other)
    {
        var world = tfm.LocalToWorld.MultiplyPoint3x4(v);
        return other ? other.WorldToLocal.MultiplyPoint3x4(world) : world;
    }

    public static Vector3 TransformDirection(this Transform tfm, Vector3 v, Transform? other)
    {
        var world = tfm.LocalToWorld.MultiplyVector(v);
        return other ? other.WorldToLocal.MultiplyVector(world) : world;
    }

    public static Vector3 InverseTransformPoint(this Transform tfm, Vector3 v, Transform? other) =>
        tfm.WorldToLocal.MultiplyPoint3x4(other ? other.LocalToWorld.MultiplyPoint3x4(v) : v);

    public static Vector3 InverseTransformDirection(this Transform tfm, Vector3 v, Transform? other) =>
        tfm.WorldToLocal.MultiplyVector(other ? other.LocalToWorld.MultiplyVector(v) : v);

    public static Vector3 ExtractPosition(this Matrix4 m) => m.Position;

    public static Quaternion ExtractRotation(this Matrix4 m) => Quaternion.LookRotation(m.GetColumn(2).To3D(), m.GetColumn(1).To3D());

    public static Vector3 ExtractScale(this Matrix4 m) => new(m.GetColumn(0).Magnitude, m.GetColumn(1).Magnitude, m.GetColumn(2).Magnitude);
}
