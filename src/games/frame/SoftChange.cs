using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Softens a jump of a thing to another place or size: the thing is drawn on its way there. It is moved only while the frame is drawn, so
/// all other code already finds it in its new place and size.
/// </summary>
public sealed class SoftChange : Script
{
    private Ease ease = Ease.OutQuad;
    private float seconds, secondsLeft;

    /// <summary>Where and how large the thing was drawn before the change, in the world.</summary>
    private Vector2 oldPlace;
    private float oldSize;

    /// <summary>How far off its place, and how many times larger than its size, the thing is drawn at first.</summary>
    private Vector2 shift;
    private float growth = 1;
    private bool isMeasured;

    /// <summary>The part of the change that is not drawn yet, from 1 to 0. It stays 1 until a delayed change begins.</summary>
    private float Rest => 1 - ease.At(1 - secondsLeft / seconds);
    private float Growth => Mathf.LerpUnclamped(1, growth, Rest);

    /// <summary>Call this before the change, in the same frame.</summary>
    public static void Begin(Transform thing, float seconds)
    {
        if (!thing.SceneObject.ActiveInHierarchy) return;
        var change = thing.GetComponent<SoftChange>();
        // Another action may have announced the change already.
        if (change is { isMeasured: false }) return;
        var place = (Vector2)thing.Position;
        var size = thing.WorldScale.x;
        if (change)
        {
            place += change.shift * change.Rest;
            size *= change.Growth;
        }
        var next = Renew(thing, seconds);
        next.oldPlace = place;
        next.oldSize = size;
    }

    /// <summary>Lets a thing grow from nothing.</summary>
    public static SoftChange Appear(Transform thing, float delay = 0)
    {
        var change = Renew(thing, seconds: 0.3f);
        change.ease = Ease.OutBack;
        change.secondsLeft += delay;
        change.growth = 0;
        change.isMeasured = true;
        return change;
    }

    private static SoftChange Renew(Transform thing, float seconds)
    {
        // Two changes at once would each take the place and size that the other one draws for the real ones.
        Destroy(thing.GetComponent<SoftChange>());
        var change = thing.SceneObject.AddComponent<SoftChange>();
        change.seconds = seconds;
        change.secondsLeft = seconds;
        return change;
    }

    /// <summary>What is hidden and shown again later must not come from its old place.</summary>
    protected override void OnDisable() => Destroy(this);

    protected override void OnStart() => StartRoutine(DrawEachFrame());

    /// <summary>Each change is measured before any is drawn, because a group that is drawn smaller also shrinks its parts.</summary>
    protected override void OnLateUpdate() => Measure();

    private IEnumerator DrawEachFrame()
    {
        while (true)
        {
            yield return Wait.ForDrawing;
            // A change that began after the late updates is not measured yet.
            Measure();
            secondsLeft -= Time.Delta;
            if (secondsLeft <= 0) break;
            yield return DrawOnItsWay();
        }
        Destroy(this);
    }

    private void Measure()
    {
        if (isMeasured) return;
        isMeasured = true;
        // What is put back behind the scenes must not fly across the view.
        var isInView = Camera.Main?.WorldToViewport(Transform.Position) is { x: > 0 and < 1, y: > 0 and < 1 };
        if (!isInView) return;
        shift = oldPlace - (Vector2)Transform.Position;
        var newSize = Transform.WorldScale.x;
        if (newSize != 0 && oldSize * newSize >= 0) growth = oldSize / newSize;
    }

    private IEnumerator DrawOnItsWay()
    {
        var place = Transform.LocalPosition;
        var size = Transform.LocalScale;
        Transform.Position += (Vector3)(shift * Rest);
        Transform.LocalScale = new(size.x * Growth, size.y * Growth, size.z);
        try { yield return Wait.FrameEnd; }
        finally
        {
            // This also runs when the thing is hidden before the frame ends.
            Transform.LocalPosition = place;
            Transform.LocalScale = size;
        }
    }
}

/// <summary>
/// Lets an object, or each of its children, glide to the place and size that it gets in this frame. This must stand before the actions that
/// move the object.
/// </summary>
public sealed class SoftenMoves : InstantAction
{
    public OwnerVar target = new();
    public bool children;
    public Var<float> seconds = 0.25f;

    protected override void Work()
    {
        if (target.Value?.Transform is not { } thing) return;
        foreach (var moved in children ? thing.Children : [thing]) SoftChange.Begin(moved, seconds.Value);
    }
}

/// <summary>Like <see cref="Appear"/>, but makes no sound, and the state does not wait for it.</summary>
public sealed class AppearSoftly : InstantAction
{
    public OwnerVar target = new();

    protected override void Work()
    {
        if (target.Value is not { } thing) return;
        thing.SetActive(true);
        SoftChange.Appear(thing.Transform);
    }
}
