using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

// Matrices that convert between the local space of tfm and the space of its parent or of another object. When other is null, it stands for
// the world.
public static partial class ObjectUtils
{
    public static Matrix4 LocalToParentMatrix(Transform tfm) => Matrix4.TRS(tfm.LocalPosition, tfm.LocalRotation, tfm.LocalScale);

    public static Matrix4 ParentToLocalMatrix(Transform tfm) => LocalToParentMatrix(tfm).Inverse;

    /// <summary>
    /// The way from one object to the other leads through the nearest object above both, and not through the world. In the world, both are
    /// at the same point while a panel around them has the scale 0, because it is about to appear.
    /// </summary>
    public static Matrix4 LocalToObjectMatrix(Transform tfm, Transform? other)
    {
        var common = other;
        while (common && !tfm.IsChildOf(common)) common = common.Parent;
        var toCommon = LocalToAncestorMatrix(tfm, common);
        return other ? Transform.FiniteInverse(LocalToAncestorMatrix(other, common)) * toCommon : toCommon;
    }

    public static Matrix4 ObjectToLocalMatrix(Transform tfm, Transform? other) =>
        other ? LocalToObjectMatrix(other, tfm) : tfm.WorldToLocal;

    private static Matrix4 LocalToAncestorMatrix(Transform tfm, Transform? ancestor)
    {
        var matrix = Matrix4.Identity;
        for (var part = tfm; part && part != ancestor; part = part.Parent) matrix = LocalToParentMatrix(part) * matrix;
        return matrix;
    }
}
