using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Drives its object to another object. The drive pauses while a hint is shown, so that the object stays where the hint hand points.
/// </summary>
public sealed class Drive : MachineAction
{
    /// <summary>The goal of the drive. Without a goal, the action finishes.</summary>
    public Var<SceneObject?> toObject = new();

    /// <summary>The speed in units a second.</summary>
    public Var<float> speed = 200f;

    private Transform? target;

    public override void Enter() => target = toObject.Value?.Transform;

    public override void Update()
    {
        if (!target)
        {
            Finish();
            return;
        }
        if (Hints.IsShowing) return;
        // The goal lies outside the window, so it moves when the window gets another size.
        var goal = target.Position;
        Owner.Transform.Position = Vector3.MoveTowards(Owner.Transform.Position, goal, speed.Value * Time.Delta);
        if (Owner.Transform.Position == goal) Finish();
    }
}

/// <summary>Stores the speed of the traffic. The speed is calm while a wanted sled is in view, and hurried while there is none.</summary>
public sealed class HurryTraffic : MachineAction
{
    /// <summary>The letter on a sled can be read once the sled is this far inside the left or right edge of the window.</summary>
    private const float Margin = 100;

    /// <summary>The speed changes by this much in a second.</summary>
    private const float Acceleration = 1600;

    public List<SceneObject> wanted = [];
    public float calm, hurried;
    public Var<float> store = new();

    public override void Update()
    {
        if (Camera.Main?.HalfView() is not { } half) return;
        var goal = hurried;
        foreach (var sled in wanted)
        {
            var at = sled.Transform.Position;
            if (MathF.Abs(at.x) < half.x - Margin && MathF.Abs(at.y) < half.y) goal = calm;
        }
        store.Value = Mathf.MoveTowards(store.Value, goal, Acceleration * Time.Delta);
    }
}
