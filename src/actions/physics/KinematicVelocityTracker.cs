using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Measures the movement of an object without a body, in units per frame.</summary>
public sealed class KinematicVelocityTracker : Script
{
    public Vector3 velocity, acceleration;

    private Vector3 lastPosition, lastVelocity;

    protected override void OnStart() => lastPosition = Transform.Position;

    // An object that is hidden, moved and shown again has not swum there.
    protected override void OnEnable() => lastPosition = Transform.Position;

    protected override void OnUpdate()
    {
        velocity = Transform.Position - lastPosition;
        acceleration = velocity - lastVelocity;
        lastPosition = Transform.Position;
        lastVelocity = velocity;
    }
}
