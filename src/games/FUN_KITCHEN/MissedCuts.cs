using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Sends an event when a finger that has been on the fruit lifts without having cut the fruit. The graph leaves this state at a cut, so
/// every lift that the action sees is a miss.
/// </summary>
public sealed class WatchForMissedCut : MachineAction
{
    public OwnerVar target = new();
    public Var<float> radius = 240f;
    public string? missed;

    private bool touched;

    public override void Enter() => touched = false;

    public override void Update()
    {
        if (target.Value is not { } fruit) return;
        if (InputMT.GetMouseButton(0))
        {
            if (Vector2.Distance(Finger.Point, fruit.Transform.Position) < radius.Value) touched = true;
        }
        else if (touched)
        {
            touched = false;
            Send(missed);
        }
    }
}
