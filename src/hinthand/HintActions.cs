using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.HintHand;

/// <summary>Tells the hint hand the next right move. The action finishes at once, but the hint counts until the state is left.</summary>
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

    /// <summary>Describes the hint each time the hand is about to come. The hand stays away when this returns null.</summary>
    protected abstract Hint? Describe();
}

/// <summary>Tells the hint hand to show a tap, a drag or a stroke.</summary>
public sealed class ShowHint : HintAction
{
    /// <summary>The object to tap. As with all fields here, the variable is read each time the hand comes.</summary>
    public Var<SceneObject?> tap = new();

    /// <summary>The object to drag.</summary>
    public Var<SceneObject?> drag = new();

    /// <summary>Where the drag ends.</summary>
    public Var<SceneObject?> to = new();

    /// <summary>Points in the world. The object is dragged along these points, or the bare finger strokes along them.</summary>
    public ArrayVar<Vector3> along = new();
    public Var<bool> spotlight = false;

    protected override Hint? Describe() => Move() is { } hint ? hint with { Spotlight = spotlight.Value } : null;

    private Hint? Move()
    {
        if (tap.Value is { } tapped) return Hint.Tap(tapped);
        if (!drag.Bound) return along.Length > 0 ? Hint.Stroke([.. along.Items]) : null;
        // When the object to drag no longer exists, there is no hint.
        if (drag.Value is not { } dragged) return null;
        if (to.Value is { } target) return Hint.Drag(dragged, target);
        return along.Length > 0 ? Hint.Drag(dragged, [.. along.Items]) : null;
    }
}

/// <summary>Tells the hint hand that the child made a right move. After several quick right moves the hand waits longer.</summary>
public sealed class HintSuccess : InstantAction
{
    protected override void Work() => Hints.Success();
}

/// <summary>Hides the hand until there is a next hint.</summary>
public sealed class ClearHint : InstantAction
{
    protected override void Work() => Hints.Clear();
}
