using Kelvo.Engine;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Games;

/// <summary>Drives its object to another. It waits while a hint is shown, or the hand would point at where it was.</summary>
public sealed class Drive : MachineAction
{
    public Var<SceneObject?> toObject = new();

    /// <summary>Units a second.</summary>
    public Var<float> speed = 200f;

    private Vector3 goal;

    public override void Enter() => goal = (toObject.Value ?? Owner).Transform.Position;

    public override void Update()
    {
        if (Hints.IsShowing) return;
        Owner.Transform.Position = Vector3.MoveTowards(Owner.Transform.Position, goal, speed.Value * Time.Delta);
        if (Owner.Transform.Position == goal) Finish();
    }
}
