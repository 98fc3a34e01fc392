using Kelvo.Engine;

namespace Kelvo.ToolKit.Constraints;

/// <summary>
/// Measures a target's rotation from frame to frame as an angle that can grow beyond 180 degrees. When the follower is cloned, the clone
/// continues from the same angle, because [Authored] members are copied.
/// </summary>
internal sealed class PoseState
{
    [Authored] private Transform? target;
    [Authored] private RelationType relation;
    [Authored] private float angle;

    [Authored] public LocalPose Pose { get; private set; } = LocalPose.Identity;
    [Authored] public Vector3 Axis { get; private set; }

    /// <summary>The angle in degrees. It is not a number while the target's rotation is not finite.</summary>
    public float Angle => LocalPose.IsFinite(Pose.Rotation) ? angle : float.NaN;

    public void Update(Transform? newTarget, RelationType newRelation, LocalPose pose)
    {
        // A partial weight also takes its share of whole turns. So they are forgotten when a destroyed target stops contributing.
        var isDestroyed = newTarget is { Alive: false };
        if (isDestroyed || newTarget != target || newRelation != relation) ForgetTurns();
        target = newTarget;
        relation = newRelation;
        Pose = pose;
        // A calculation can fail for one frame. After that frame, the angle goes on from where it was.
        if (!LocalPose.IsFinite(pose.Rotation)) return;
        var (axis, turned) = ToAxisAngle(pose.Rotation);
        // The measured axis flips when the rotation passes 0 or 180 degrees. The same turn around the old axis has a negative angle.
        if (Vector3.Dot(axis, Axis) < 0)
        {
            axis = -axis;
            turned = -turned;
        }
        // After a full turn the target looks unturned, which has no axis. The axis of the frame before then still holds.
        if (axis != Vector3.Zero) Axis = axis;
        // The target has turned the shorter way since the frame before.
        angle += Mathf.DeltaAngle(angle, turned);
    }

    public void ForgetTurns()
    {
        Axis = Vector3.Zero;
        angle = 0;
    }

    /// <summary>Returns an angle between 0 and 180 degrees. Without a rotation, the axis is zero.</summary>
    private static (Vector3 axis, float angle) ToAxisAngle(Quaternion q)
    {
        var sign = q.w < 0 ? -1 : 1;
        var halfAngle = MathF.Acos(MathF.Min(MathF.Abs(q.w), 1));
        return (new Vector3(q.x, q.y, q.z).Normalized * sign, 2 * halfAngle * Mathf.Rad2Deg);
    }
}
