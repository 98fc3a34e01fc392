using Kelvo.Engine;

namespace Kelvo.ToolKit.Constraints;

/// <summary>Blends what the targets of a follower contribute in one frame.</summary>
internal struct Accumulator(FollowerConstraint follower)
{
    private Vector3 position, scale = Vector3.One;
    private Quaternion rotation = Quaternion.Identity;
    private float positionWeight, rotationWeight, scaleWeight;

    /// <summary>Sets the weights for the next target. Returns false when the target has no influence.</summary>
    public bool SetWeights(TargetInfo target)
    {
        var total = follower.TotalWeight * target.TotalWeight;
        positionWeight = follower.UpdatePosition ? total * follower.PositionWeight * target.PositionWeight : 0;
        rotationWeight = follower.UpdateRotation ? total * follower.RotationWeight * target.RotationWeight : 0;
        scaleWeight = follower.UpdateScale ? total * follower.ScaleWeight * target.ScaleWeight : 0;
        return positionWeight != 0 || rotationWeight != 0 || scaleWeight != 0;
    }

    public void Add(LocalPose change) => Add(change, Quaternion.SlerpUnclamped(Quaternion.Identity, change.Rotation, rotationWeight));

    // A tracked angle can be larger than 180 degrees, which a quaternion can't express. So the angle itself is weighted.
    public void Add(PoseState tracked) => Add(tracked.Pose, Quaternion.AngleAxis(rotationWeight * tracked.Angle, tracked.Axis));

    /// <summary>Poses the follower. A rest scale of 0 can make a blended value infinite; the rest value then replaces it.</summary>
    public readonly void Apply()
    {
        var moved = follower.Transform;
        var rest = follower.Initial;
        if (follower.UpdatePosition) moved.LocalPosition = LocalPose.IsFinite(position) ? rest.Position + position : rest.Position;
        if (follower.UpdateRotation) moved.LocalRotation = LocalPose.IsFinite(rotation) ? rest.Rotation * rotation : rest.Rotation;
        if (follower.UpdateScale) moved.LocalScale = LocalPose.IsFinite(scale) ? Vector3.Scale(rest.Scale, scale) : rest.Scale;
    }

    private void Add(LocalPose change, Quaternion weightedTurn)
    {
        // A change can be infinite, and infinity times a weight of 0 would be NaN. So a weight of 0 adds nothing.
        if (positionWeight != 0) position += change.Position * positionWeight;
        if (rotationWeight != 0) rotation *= weightedTurn;
        // With a weight above 1, position and rotation go beyond the target's, but the scale does not.
        if (scaleWeight != 0) scale = Vector3.Scale(scale, Vector3.Lerp(Vector3.One, change.Scale, scaleWeight));
    }
}
