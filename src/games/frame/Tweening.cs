using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// The base of actions that start tweens and finish when all tweens are done. When the state is left earlier, the tweens are at their end
/// at once, but what they moved is drawn on its way there.
/// </summary>
public abstract class TweenAction : MachineAction
{
    public OwnerVar target = new();

    private Tween[] running = [];

    public override void Enter()
    {
        running = target.Value is { } thing ? [.. Begin(thing.Transform)] : [];
        Update();
    }

    public override void Update()
    {
        if (!Array.Exists(running, IsUnderWay)) Finish();
    }

    public override void Exit()
    {
        foreach (var tween in running.Where(IsUnderWay))
        {
            if (tween.Target is Transform thing) SoftChange.Begin(thing, seconds: 0.2f);
            tween.Complete();
        }
    }

    protected abstract IEnumerable<Tween> Begin(Transform thing);

    protected static Tween Resize(Transform thing, Vector3 size, float seconds) => thing.ScaleTo(size, seconds).As(Wiggles.Resizing);

    private static bool IsUnderWay(Tween tween) => !tween.Done && tween.Target is EngineObject { Alive: true };
}

/// <summary>
/// Shows an object, which seems to grow from nothing. All other code finds it in its full size at once. With <see cref="children"/> the
/// children of the object grow one after the other.
/// </summary>
public sealed class Appear : MachineAction
{
    public OwnerVar target = new();
    public bool children;

    /// <summary>The seconds until the object begins to grow, such as those that the former one needs to leave.</summary>
    public float delay;

    private SoftChange[] growing = [];

    public override void Enter()
    {
        growing = target.Value is { } thing ? [.. Begin(thing.Transform)] : [];
        Update();
    }

    public override void Update()
    {
        if (!Array.Exists(growing, static change => change is { Alive: true, IsActiveAndEnabled: true })) Finish();
    }

    private IEnumerable<SoftChange> Begin(Transform thing)
    {
        Audio.PlaySound("APPEAR");
        if (children) thing.SceneObject.SetActive(true);
        var shown = children ? thing.Children : [thing];
        foreach (var (i, each) in shown.Index())
        {
            // If the object is still vanishing, that tween has to end first, or it would hide the object again.
            Tweens.Complete(each);
            each.SceneObject.SetActive(true);
            yield return SoftChange.Appear(each, delay + i * 0.06f);
        }
    }
}

/// <summary>Shrinks an object, or each of its children, to nothing, and then hides or destroys it.</summary>
public sealed class Vanish : TweenAction
{
    public bool children, destroy;

    protected override IEnumerable<Tween> Begin(Transform thing)
    {
        var vanishing = children ? thing.Children : [thing];
        foreach (var each in vanishing)
        {
            // If a tween still changes the object's size, that tween has to end first. Only then does the object have its full size.
            Tweens.Complete(each);
            var size = each.LocalScale;
            yield return Resize(each, size with { x = 0, y = 0 }, 0.25f).With(Ease.InBack).Then(() => Remove(each, size));
        }
    }

    private void Remove(Transform thing, Vector3 size)
    {
        thing.SceneObject.SetActive(false);
        thing.LocalScale = size;
        if (destroy) thing.Discard();
    }
}

public static class Leaving
{
    /// <summary>
    /// Takes an object out of its parent at once. If it is in sight, it shrinks before it is destroyed. Meanwhile it feels no touches, and
    /// is not found by its old name.
    /// </summary>
    public static void Dismiss(this Transform thing)
    {
        var isInSight = Array.Exists(thing.GetComponentsInChildren<Renderer>(), static part => part.IsVisible);
        if (!isInSight)
        {
            thing.Discard();
            return;
        }
        thing.SetParent(null);
        // Whatever takes its place grows in front of it.
        thing.Position += Vector3.Forward / 2;
        thing.Name = nameof(Leaving);
        foreach (var machine in thing.GetComponentsInChildren<StateMachine>()) EngineObject.Destroy(machine);
        foreach (var area in thing.GetComponentsInChildren<TouchArea>()) area.Enabled = false;
        Tweens.Complete(thing);
        thing.ScaleTo(thing.LocalScale with { x = 0, y = 0 }, 0.25f).With(Ease.InBack).Then(() => EngineObject.Destroy(thing.SceneObject));
    }
}

/// <summary>Hops an object to another, which may move meanwhile, or to a point of the world.</summary>
public sealed class Hop : TweenAction
{
    public Var<SceneObject?> toObject = new();

    /// <summary>
    /// The goal in the world. With <see cref="toObject"/> this is the offset from that object. Without either, the object hops in its
    /// place.
    /// </summary>
    public Var<Vector3> to = new();
    public Var<float> height = 140f, seconds = 0.4f;

    /// <summary>The scale that the object has when it lands. Without a value the object keeps its scale.</summary>
    public Var<float> scale = new();

    protected override IEnumerable<Tween> Begin(Transform thing)
    {
        var goal = toObject.Value;
        var offset = to.Value;
        var end = goal ? goal.Transform.Position + offset : to.Or(thing.Position);
        // An object that hops in its place names itself as the goal, and must not chase itself.
        if (goal && goal.Transform.IsChildOf(thing)) goal = null;
        // The object flies at the depth of its start or of its goal, whichever is nearer to the camera, so that nothing hides the object.
        var depth = MathF.Min(end.z, thing.Position.z);
        thing.Position = thing.Position with { z = depth };
        var flight = thing.JumpToMoving(() => End() with { z = depth }, height.Value, count: 1, seconds.Value);
        yield return flight.Then(() => thing.Position = End());
        if (!scale.Bound) yield break;
        // A bounce that is still running would give the object back its old size.
        thing.StopWiggling();
        // A mirrored object goes on facing its way.
        var size = thing.LocalScale;
        var landed = new Vector3(MathF.CopySign(scale.Value, size.x), MathF.CopySign(scale.Value, size.y), size.z);
        yield return Resize(thing, landed, seconds.Value);

        Vector3 End()
        {
            // If the goal is destroyed meanwhile, the object lands where the goal was last.
            if (goal) end = goal.Transform.Position + offset;
            return end;
        }
    }
}

/// <summary>Bounces an object once, to draw the eye to it.</summary>
public sealed class Bounce : InstantAction
{
    public OwnerVar target = new();

    protected override void Work() => target.Value?.Transform.Bounce();
}
