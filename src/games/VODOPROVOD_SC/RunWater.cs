using Kelvo.Engine;
using Kelvo.ToolKit.Pipes;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Lets the water of a <see cref="PipeFigure"/> run until it reaches an object or the end of the pipe, and stops the water there.
/// </summary>
public sealed class RunWater : MachineAction
{
    private const float Reach = 40;

    public OwnerVar pipe = new();
    public Var<SceneObject?> to = new();

    private JD4_PipeSystem? chain;

    public override void Enter()
    {
        chain = pipe.Get<PipeFigure>()?.Current;
        chain?.StopFlow = false;
    }

    public override void Update()
    {
        if (!chain || HasArrived(chain)) Finish();
    }

    public override void Exit() => chain?.StopFlow = true;

    private bool HasArrived(JD4_PipeSystem water)
    {
        // A new chain of pipes gets its length only when it starts. Until then the water cannot have arrived.
        if (water.TotalLength <= 0) return false;
        if (water.IsFull) return true;
        if (to.Value is not { } stop) return false;
        return Vector2.Distance(water.Front, stop.Transform.Position) <= Reach + water.FlowSpeed * Time.Delta;
    }
}
