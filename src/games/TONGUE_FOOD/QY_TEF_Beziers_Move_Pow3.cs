using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Flies an object to a point along a curve with a loop in the middle.</summary>
[AlsoNamed("FlyWithLoop")]
public sealed class QY_TEF_Beziers_Move_Pow3 : MoveAction
{
    public enum PositionSpase { local, global }

    public OwnerVar sceneObject = new();

    /// <summary>Without a start, the object flies from its present place. Without an end, it flies to its own place.</summary>
    public Var<Vector3> startPos = new(), finishPos = new();

    /// <summary>How far the loop bulges to one side.</summary>
    public Var<float> minHeight = new(), maxHeight = new();

    /// <summary>The larger the range, the longer the loop.</summary>
    public Var<float> range = 2f;
    public Var<float> timeMove = new();
    public PositionSpase posit = PositionSpase.global;

    private IBezier mover = null!;
    private float seconds;

    private interface IBezier
    {
        /// <summary>True at the end of the curve.</summary>
        bool Move(float t);
    }

    protected override OwnerVar Moved => sceneObject;
    protected override PositionSpace Space => posit == PositionSpase.local ? PositionSpace.localposition : PositionSpace.position;

    protected override void Begin(Transform moved)
    {
        seconds = timeMove.Value;
        var start = startPos.Or(moved.PlaceIn(Space));
        var end = GoalOrOwnPlace(finishPos, moved);
        var way = end - start;
        var aside = Vector3.Cross(way, Vector3.Forward).Normalized * Rng.Pick([-1, 1]);
        var apex = start + way / 2 + aside * Rng.Range(minHeight.Value, maxHeight.Value);
        var flight = new ModelValue(moved, start, end, apex, way * range.Value);
        mover = posit == PositionSpase.local ? new LocalMove(flight) : new GlobalMove(flight);
    }

    protected override bool Step(Transform moved)
    {
        // In the first frame the object is at the start of the curve.
        var time = Elapsed - Time.Delta;
        return mover.Move(Mathf.Progress(time, seconds));
    }

    private sealed record ModelValue(Transform Flyer, Vector3 Start, Vector3 End, Vector3 Apex, Vector3 Swing)
    {
        public Vector3 GetPosition(float t) => Vector3.Bezier(Start, Apex + Swing, Apex - Swing, End, t);
    }

    private sealed class LocalMove(ModelValue flight) : IBezier
    {
        public bool Move(float t)
        {
            flight.Flyer.LocalPosition = flight.GetPosition(t);
            return t >= 1;
        }
    }

    private sealed class GlobalMove(ModelValue flight) : IBezier
    {
        public bool Move(float t)
        {
            flight.Flyer.Position = flight.GetPosition(t);
            return t >= 1;
        }
    }
}
