using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Carries its object to a place at a constant speed, broadcasts an event there and removes itself. With a speed of 0 the object arrives
/// at once.
/// </summary>
public abstract class SpeedMover : Script
{
    public Vector3 destinationPosition;
    public float speed;
    public string? finishEvent;

    /// <summary>Where the object will stand in the end.</summary>
    public virtual Vector3 Arrival => destinationPosition;

    protected virtual PositionSpace Space => PositionSpace.position;

    /// <summary>Old scenes hold movers without orders. These leave their objects in place.</summary>
    private bool HasNoOrders => speed == 0 && destinationPosition == Vector3.Zero && string.IsNullOrEmpty(finishEvent);

    protected override void OnUpdate()
    {
        if (HasNoOrders || !StepTowards(destinationPosition)) return;
        Arrive();
        End();
    }

    /// <summary>Ends the way where the object is now.</summary>
    public void End()
    {
        Destroy(this);
        StateMachine.Broadcast(finishEvent);
    }

    protected virtual void Arrive() => Transform.PutAt(Arrival, Space);

    /// <summary>The result is true when the point is reached.</summary>
    protected bool StepTowards(Vector3 point)
    {
        var next = Vector3.MoveTowards(Transform.PlaceIn(Space), point, Time.StepAt(speed));
        Transform.PutAt(next, Space);
        Transform.StopFalling();
        return next == point;
    }
}

/// <summary>Moves to a point in its parent's space.</summary>
public class JD2_QV_MoveToBySpeed : SpeedMover
{
    protected override PositionSpace Space => PositionSpace.localposition;
}

public sealed class JD3_QV_MoveToBySpeed : JD2_QV_MoveToBySpeed;
