using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Marks the object that moves when the child drags the map.</summary>
public sealed class ScrollSceneObjectInitializer : Script
{
    static ScrollSceneObjectInitializer() => Statics.OnReset(() => ScrollSceneObject = null);

    public static SceneObject? ScrollSceneObject { get; private set; }

    protected override void OnWake() => ScrollSceneObject = SceneObject;
}

/// <summary>Raises TouchTypeSwape when a press has become a drag, and TouchEnded when the press ends.</summary>
public sealed class CheckScrollSwape : Script
{
    /// <summary>A press is a drag as soon as the map has moved by more than this many world units.</summary>
    private const float SwipeDistance = 1;

    private Vector2? positionWhenMouseDown;

    static CheckScrollSwape() => Statics.OnReset(() =>
    {
        TouchTypeSwape = null;
        TouchEnded = null;
    });

    public static event Action? TouchTypeSwape, TouchEnded;

    protected override void OnUpdate()
    {
        if (ScrollSceneObjectInitializer.ScrollSceneObject is not { Alive: true } scrollSceneObject) return;
        Vector2 position = scrollSceneObject.Transform.Position;
        if (InputMT.GetMouseButtonDown(0)) positionWhenMouseDown = position;
        if (InputMT.GetMouseButtonUp(0))
        {
            positionWhenMouseDown = null;
            TouchEnded.Raise();
            // The event is sent after every press, even if the press was a tap and not a drag.
            AnalyticsSender.Send(new AnalyticsScPagination());
        }
        else if (positionWhenMouseDown is { } start && Vector2.Distance(start, position) > SwipeDistance)
        {
            positionWhenMouseDown = null;
            TouchTypeSwape.Raise();
        }
    }
}

/// <summary>
/// While this script is enabled, SetSwiping is called with true when a press becomes a drag, and with false when a press ends.
/// </summary>
public abstract class SwipeListener : Script
{
    protected abstract void SetSwiping(bool swiping);

    protected override void OnEnable()
    {
        CheckScrollSwape.TouchTypeSwape += TouchBegin;
        CheckScrollSwape.TouchEnded += TouchEnded;
    }

    protected override void OnDisable()
    {
        CheckScrollSwape.TouchTypeSwape -= TouchBegin;
        CheckScrollSwape.TouchEnded -= TouchEnded;
        // The press may end while this script is disabled.
        SetSwiping(false);
    }

    private void TouchBegin() => SetSwiping(true);
    private void TouchEnded() => SetSwiping(false);
}

/// <summary>
/// Belongs to a sprite button, which must not take the end of a drag for a click. When a drag begins, useMouseDown becomes true. The button
/// then ignores the release of the finger. After the release, useMouseDown becomes false again.
/// </summary>
public sealed class ReactionForSwipe : SwipeListener
{
    protected override void SetSwiping(bool swiping) => GetComponent<ButtonWidget>()?.widgetSettings.useMouseDown = swiping;
}

/// <summary>Lets the wheel and the arrow keys move the scroll view on the same object.</summary>
[Needs(typeof(ScrollView))]
public sealed class ScrollByWheelAndKeys : Script
{
    /// <summary>The speed while a key is held, in units per second.</summary>
    public float keySpeed = 1800;

    /// <summary>Each notch of the wheel adds this to the speed, in units per second.</summary>
    public float wheelPush = 900;

    private ScrollView view = null!;

    protected override void OnWake() => view = GetComponent<ScrollView>()!;

    protected override void OnUpdate()
    {
        var axis = view.Horizontal ? 0 : 1;
        // A positive speed scrolls to the right or down. To show what is on the right, the content moves left, so its x falls. To show what
        // is below, the content moves up, so its y grows.
        var contentSign = view.Horizontal ? -1 : 1;
        var keys = KeyAxis();
        // Input.Wheel.y is positive when the wheel is turned up, and a turn up scrolls back.
        var wheel = Input.Wheel.x - Input.Wheel.y;
        var isPushed = keys != 0 || wheel != 0;
        if (!isPushed || !view.Enabled || view.IsDragging) return;
        // The pointer catcher is off while another view lies over this one.
        if (GetComponentInParents<PointerCatcher>() is { Enabled: false }) return;
        var presentSpeed = contentSign * view.Velocity[axis];
        var speed = keys != 0 ? keys * keySpeed : presentSpeed + wheel * wheelPush;
        var hiddenLength = Math.Max(0, view.Content!.Size[axis] - ((Rectangle)Transform).Size[axis]);
        var scroll = contentSign * view.Content.AnchoredPosition[axis];
        // An end counts as reached when at most one unit is hidden there.
        var isAtEnd = speed < 0 ? scroll <= 1 : scroll >= hiddenLength - 1;
        // A content that is pushed beyond its end would tremble.
        if (isAtEnd) return;
        var contentSpeed = contentSign * speed;
        view.Velocity = view.Horizontal ? new(contentSpeed, 0) : new(0, contentSpeed);
    }

    private float KeyAxis()
    {
        // While the arrow keys lead from button to button, they must not scroll too.
        if (InputMT.IsMenuSteered) return 0;
        return view.Horizontal ? Input.Axis("Horizontal") : -Input.Axis("Vertical");
    }
}
