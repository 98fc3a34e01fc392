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

    /// <summary>The whole half turns that <see cref="Angle"/> contains.</summary>
    [Authored] private int halfTurns;

    [Authored] public LocalPose Pose { get; private set; } = LocalPose.Identity;
    public Vector3 Axis { get; private set; }

    /// <summary>The angle in degrees.</summary>
    public float Angle { get; private set; }

    private bool IsOdd => (halfTurns & 1) != 0;

    public void Update(Transform? newTarget, RelationType newRelation, LocalPose pose)
    {
        var (axis, angle) = ToAxisAngle(pose.Rotation);
        if (newTarget == target && newRelation == relation) CountHalfTurns(axis, angle);
        else
        {
            target = newTarget;
            relation = newRelation;
            halfTurns = 0;
        }
        Pose = pose;
        // For example, 200 degrees are measured as 160 degrees around the opposite axis. With one half turn, this gives 180 + (180 − 160).
        Axis = IsOdd ? -axis : axis;
        var remainder = IsOdd ? 180 - angle : angle;
        Angle = halfTurns * 180 + remainder;
    }

    // The axis of a rotation flips when the rotation passes 0 or 180 degrees.
    private void CountHalfTurns(Vector3 axis, float angle)
    {
        var (lastAxis, lastAngle) = ToAxisAngle(Pose.Rotation);
        var hasFlipped = Vector3.Dot(lastAxis, axis) < 0;
        if (!hasFlipped) return;
        var isNear180 = (lastAngle + angle) / 2 > 90;
        // The angles 180, 360 and 540 are measured as 180, 0 and 180. So the first half turn ends near 180, the second near 0, the third
        // near 180.
        var isHalfTurnComplete = IsOdd ? !isNear180 : isNear180;
        if (isHalfTurnComplete) halfTurns++;
        // The target has turned back to where the present half turn began. Before the first half turn, nothing is counted.
        else if (halfTurns > 0) halfTurns--;
    }

    /// <summary>Returns an angle between 0 and 180 degrees. The axis has no fixed length, because only its direction is used.</summary>
    private static (Vector3 axis, float angle) ToAxisAngle(Quaternion q)
    {
        var sign = q.w < 0 ? -1 : 1;
        var halfAngle = MathF.Acos(MathF.Min(MathF.Abs(q.w), 1));
        return (new Vector3(q.x, q.y, q.z) * sign, 2 * halfAngle * Mathf.Rad2Deg);
    }
}
