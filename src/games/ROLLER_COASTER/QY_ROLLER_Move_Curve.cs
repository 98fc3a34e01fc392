using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Moves an object along an arc. The first frame after the time is over does not move the object, so it may stop just before the end of the
/// arc. Without an end the object moves back to its start.
/// </summary>
[AlsoNamed("MoveAlongArc")]
public sealed class QY_ROLLER_Move_Curve : MoveAction
{
    public OwnerVar sceneObject = new();
    public PositionSpace transformPos;
    public Var<Vector3> finishMove = new(), curvePoint = new();
    public Var<float> timeMove = new();

    /// <summary>The move ends after this number of seconds, even if <see cref="timeMove"/> is longer. With 0 there is no limit.</summary>
    public Var<float> countTime = 0f;

    /// <summary>The start, the end and the control point of the arc.</summary>
    private Vector3 p0, p1, p2;
    private float timeForMove, haveTime;

    protected override OwnerVar Moved => sceneObject;
    protected override PositionSpace Space => transformPos;

    protected override void Begin(Transform moved)
    {
        p0 = moved.PlaceIn(transformPos);
        p1 = GoalOrOwnPlace(finishMove, moved);
        p2 = curvePoint.Or((p0 + p1) / 2);
        timeForMove = timeMove.Value;
        // A move without a time arrives at once.
        if (timeForMove <= 0) moved.PutAt(p1, transformPos);
        haveTime = countTime.Value == 0 ? timeForMove + 1 : countTime.Value;
        // If countTime was 0, the new limit never ends this move, but a graph's variable keeps it for the next one, for old scenes.
        countTime.SetIfNamed(haveTime);
    }

    protected override bool Step(Transform moved)
    {
        if (timeForMove <= 0 || Elapsed > haveTime || Elapsed > timeForMove) return true;
        var point = QY_QuadraticBizie.CalculationQuadraticBiziePosition(Elapsed / timeForMove, p0, p1, p2);
        moved.PutAt(point, transformPos);
        return false;
    }
}
