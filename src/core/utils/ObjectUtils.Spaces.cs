using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

// Matrices that convert between the local space of tfm and the space of its parent or of another object. When other is null, it stands for
// the world.
public static partial class ObjectUtils
{
    public static Matrix4 LocalToParentMatrix(Transform tfm) => Matrix4.TRS(tfm.LocalPosition, tfm.LocalRotation, tfm.LocalScale);

    public static Matrix4 ParentToLocalMatrix(Transform tfm) => LocalToParentMatrix(tfm).Inverse;

    public static Matrix4 LocalToObjectMatrix(Transform tfm, Transform? other) =>
        other ? other.WorldToLocal * tfm.LocalToWorld : tfm.LocalToWorld;

    public static Matrix4 ObjectToLocalMatrix(Transform tfm, Transform? other) =>
        other ? tfm.WorldToLocal * other.LocalToWorld : tfm.WorldToLocal;
}
