using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.HintHand;

/// <summary>Names the next right move for as long as the state lasts. It finishes at once.</summary>
public abstract class HintAction : MachineAction
{
    /// <summary>The hand comes at once, without waiting for the child to be idle.</summary>
    public Var<bool> now = false;

    public override void Enter()
    {
        Hints.Next(Describe);
        if (now.Value) Hints.ShowNow();
        Finish();
    }

    public override void Exit() => Hints.Withdraw(Describe);

    /// <summary>It is asked each time the hand comes; without a result the hand stays away.</summary>
    protected abstract Hint? Describe();
}

/// <summary>Names a tap, a drag or a stroke.</summary>
public sealed class ShowHint : HintAction
{
    /// <summary>What to tap, or what to drag. Variables are read each time the hand comes.</summary>
    public Var<SceneObject?> tap = new(), drag = new();

    /// <summary>Where the drag ends.</summary>
    public Var<SceneObject?> to = new();

    /// <summary>Points of the world: the way of the drag, or without one a stroke of the bare finger.</summary>
    public ArrayVar<Vector3> along = new();
    public Var<bool> spotlight = false;

    protected override Hint? Describe() => Move() is { } hint ? hint with { Spotlight = spotlight.Value } : null;

    private Hint? Move()
    {
        if (tap.Value is { } tapped) return Hint.Tap(tapped);
        // A drag whose thing is gone shows nothing. Only without a drag are the points a stroke.
        if (!drag.Bound) return along.Length > 0 ? Hint.Stroke([.. along.Items]) : null;
        if (drag.Value is not { } dragged) return null;
        if (to.Value is { } target) return Hint.Drag(dragged, target);
        return along.Length > 0 ? Hint.Drag(dragged, [.. along.Items]) : null;
    }
}

/// <summary>Tells the hint hand that the child made a right move; quick children are left alone for longer.</summary>
public sealed class HintSuccess : InstantAction
{
    protected override void Work() => Hints.Success();
}

/// <summary>Hides the hand until there is a next hint.</summary>
public sealed class ClearHint : InstantAction
{
    protected override void Work() => Hints.Clear();
}
