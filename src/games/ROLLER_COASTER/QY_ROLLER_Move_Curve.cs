using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Moves an object along an arc. The first frame after the time is over does not move the object, so it may stop just before the end of the
/// arc.
/// </summary>
[AlsoNamed("MoveAlongArc")]
public sealed class QY_ROLLER_Move_Curve : MachineAction
{
    public OwnerVar sceneObject = new();
    public PositionSpace transformPos;
    public Var<Vector3> finishMove = new(), curvePoint = new();
    public Var<float> timeMove = new();

    /// <summary>The move ends after this number of seconds, even if <see cref="timeMove"/> is longer. With 0 there is no limit.</summary>
    public Var<float> countTime = 0f;

    private Transform? playerInGame;

    /// <summary>The start, the end and the control point of the arc.</summary>
    private Vector3 p0, p1, p2;
    private float timeForMove, haveTime, realTime;

    public override void Enter()
    {
        playerInGame = sceneObject.Value?.Transform;
        if (playerInGame) p0 = playerInGame.PlaceIn(transformPos);
        p1 = finishMove.Value;
        p2 = curvePoint.Or((p0 + p1) / 2);
        timeForMove = timeMove.Value;
        // A move without a time arrives at once.
        if (timeForMove <= 0) playerInGame?.PutAt(p1, transformPos);
        haveTime = countTime.Value == 0 ? timeMove.Value + 1 : countTime.Value;
        // If countTime was 0, the new limit never ends this move, but a graph's variable keeps it for the next one, for old scenes.
        countTime.SetIfNamed(haveTime);
        realTime = 0;
    }

    public override void Update()
    {
        realTime += Time.Delta;
        if (!playerInGame || timeForMove <= 0 || realTime > haveTime || realTime > timeForMove)
        {
            Finish();
            return;
        }
        var point = QY_QuadraticBizie.CalculationQuadraticBiziePosition(realTime / timeForMove, p0, p1, p2);
        playerInGame.PutAt(point, transformPos);
    }
}
