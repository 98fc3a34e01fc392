using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Carries an object to a point in a given time, looping counter-clockwise on the way. Without a point the object loops on the spot.
/// </summary>
public class Quorsy_MoveToWithCircle : MoveAction
{
    public OwnerVar owner = new();
    public Var<Vector3> target = new();
    public Var<float> time = new(), radius = new();

    /// <summary>The number of half turns on the way.</summary>
    public Var<int> numOfHalfs = new();

    private Vector3 end, firstCentre;
    private float startAngle;

    protected override OwnerVar Moved => owner;
    private Vector3 End => target.Or(end);

    // The object circles around a moving centre. The first and the last centre are chosen so that the object begins at its own place and
    // ends at the target.
    protected override void Begin(Transform moved)
    {
        var start = moved.Position;
        end = GoalOrOwnPlace(target, moved);
        var way = end - start;
        startAngle = MathF.Atan2(way.y, way.x);
        firstCentre = start - OffsetFromCentre(0);
    }

    protected override bool Step(Transform moved)
    {
        if (Elapsed >= time.Value)
        {
            moved.Position = End;
            return true;
        }
        var share = Elapsed / time.Value;
        // The target may have moved since the last frame.
        var lastCentre = End - OffsetFromCentre(1);
        moved.Position = Vector3.Lerp(firstCentre, lastCentre, share) + OffsetFromCentre(share);
        return false;
    }

    private Vector3 OffsetFromCentre(float share)
    {
        var (sin, cos) = MathF.SinCos(startAngle + share * numOfHalfs.Value * MathF.PI);
        return new Vector3(cos, sin) * radius.Value;
    }
}

/// <summary>The looping move with values that suit most scenes: one and a half loops in 0.8 seconds.</summary>
public class CircleMovement : Quorsy_MoveToWithCircle
{
    public CircleMovement()
    {
        time = 0.8f;
        radius = 100f;
        numOfHalfs = 3;
    }
}

/// <summary>The same looping move with an event on arrival.</summary>
public sealed class XQ_Quorsy_MoveToWithCircle : CircleMovement
{
    /// <summary>Has no effect.</summary>
    public Var<bool> isBottonDirection = new();
    public string? finishEvent;

    protected override string? ArrivalEvent => finishEvent;
}
