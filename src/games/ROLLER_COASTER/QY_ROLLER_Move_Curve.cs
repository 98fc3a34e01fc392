using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Moves an object along an arc. A frame after the time is over moves it no more, so it can stop just short of the end.</summary>
public sealed class QY_ROLLER_Move_Curve : MachineAction
{
    public OwnerVar sceneObject = new();
    public PositionSpace transformPos;
    public Var<Vector3> finishMove = new(), curvePoint = new();
    public Var<float> timeMove = new();

    /// <summary>Breaks the move off after so many seconds; 0 is replaced by a second more than the move takes.</summary>
    public Var<float> countTime = 0f;

    private Transform? playerInGame;
    private Vector3 p0, p1, p2;
    private float timeForMove, haveTime, realTime;

    public override void Enter()
    {
        if (countTime.Value == 0) countTime.Value = timeMove.Value + 1;
        playerInGame = sceneObject.Value?.Transform;
        if (playerInGame) p0 = playerInGame.PlaceIn(transformPos);
        p1 = finishMove.Value;
        p2 = curvePoint.Value;
        timeForMove = timeMove.Value;
        haveTime = countTime.Value;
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
