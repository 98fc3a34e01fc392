using Kelvo.Engine;

namespace Kelvo.ToolKit.Constraints;

/// <summary>One target of a <see cref="FollowerConstraint"/>: its weights and its rest data.</summary>
public sealed class TargetInfo
{
    public Transform? Target;
    public float TotalWeight = 1, PositionWeight = 1, RotationWeight = 1, ScaleWeight = 1;
    public Vector3 TargetPosition;
    public Quaternion TargetRotation = Quaternion.Identity;
    public Vector3 TargetScale = Vector3.One;

    /// <summary>The rest pose of the follower in the target's space, or in the world when there is no target.</summary>
    public Matrix4 FollowerMatrix = Matrix4.Identity;

    public Matrix4 TargetMatrix => Saved.Matrix;

    /// <summary>Without a target, all cells are 0, for old scenes.</summary>
    public Matrix4 TargetMatrixWorld
    {
        get
        {
            if (!Target) return default;
            return Target.Parent is { } parent ? parent.LocalToWorld * TargetMatrix : TargetMatrix;
        }
    }

    public Matrix4 FollowerMatrixWorld => Target ? Target.LocalToWorld * FollowerMatrix : FollowerMatrix;

    internal LocalPose Saved => new(TargetPosition, TargetRotation, TargetScale);

    internal void SetFullWeight()
    {
        TotalWeight = 1;
        PositionWeight = 1;
        RotationWeight = 1;
        ScaleWeight = 1;
    }

    /// <summary>The pose that the follower takes below the given parent when it is fully attached to this target.</summary>
    public LocalPose GetChildPose(Transform? parent) =>
        LocalPose.Of(parent ? parent.WorldToLocal * FollowerMatrixWorld : FollowerMatrixWorld);

    /// <summary>What this target adds to the follower's rest pose at full weight.</summary>
    public LocalPose GetRelativePose(FollowerConstraint follower)
    {
        // A follower that is its own target by mistake must not follow its own movement.
        if (Target == follower.Transform) return LocalPose.Identity;
        // The rest pose of the follower was measured in the target's space, which is gone with the target.
        if (Target is { Alive: false }) return LocalPose.Identity;
        return follower.RelationType switch
        {
            RelationType.Child => GetChildPose(follower.Transform.Parent).MirroredLike(follower.Initial).Since(follower.Initial),
            RelationType.Imitator when Target => LocalPose.Of(Target).Since(Saved),
            _ => LocalPose.Identity,
        };
    }

    internal void Save(Transform follower)
    {
        (TargetPosition, TargetRotation, TargetScale) = Target ? LocalPose.Of(Target) : LocalPose.Identity;
        FollowerMatrix = LocalPose.FullSizeMatrix(Target).Inverse * LocalPose.FullSizeMatrix(follower);
    }
}
