using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Marks the object that moves with a drag.</summary>
public sealed class ScrollSceneObjectInitializer : Script
{
    static ScrollSceneObjectInitializer() => Statics.OnReset(() => ScrollSceneObject = null);

    public static SceneObject? ScrollSceneObject { get; private set; }

    protected override void OnWake() => ScrollSceneObject = SceneObject;
}

/// <summary>Tells the things on the map when a press has become a drag, and when it is over.</summary>
public sealed class CheckScrollSwape : Script
{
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
            // Every release is reported, be it the end of a drag or of a tap.
            AnalyticsSender.Send(new AnalyticsScPagination());
        }
        else if (positionWhenMouseDown is { } start && Vector2.Distance(start, position) > SwipeDistance)
        {
            positionWhenMouseDown = null;
            TouchTypeSwape.Raise();
        }
    }
}

/// <summary>Hears, while enabled, whether the press in progress is a drag.</summary>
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
    }

    private void TouchBegin() => SetSwiping(true);
    private void TouchEnded() => SetSwiping(false);
}

/// <summary>
/// Keeps the sprite button beside it from taking the end of a drag for a click: while the drag lasts, the button acts on a press instead.
/// </summary>
public sealed class ReactionForSwipe : SwipeListener
{
    protected override void SetSwiping(bool swiping) => GetComponent<ButtonWidget>()?.widgetSettings.useMouseDown = swiping;
}

/// <summary>Lets the wheel and the arrow keys push the scroll view beside it.</summary>
[Needs(typeof(ScrollView))]
public sealed class ScrollByWheelAndKeys : Script
{
    /// <summary>The speed in units a second while a key is held, and the speed that each notch of the wheel adds.</summary>
    public float keySpeed = 1800, wheelPush = 900;

    private ScrollView view = null!;

    protected override void OnWake() => view = GetComponent<ScrollView>()!;

    protected override void OnUpdate()
    {
        // The far end is the right or the lower one, and a positive speed leads there. The content then moves left, or up.
        var (axis, forwards) = view.Horizontal ? (0, -1) : (1, 1);
        var keys = KeyAxis();
        var wheel = Input.Wheel.x - Input.Wheel.y;
        var isPushed = keys != 0 || wheel != 0;
        if (!isPushed || !view.Enabled || view.IsDragging) return;
        // The catcher is off while something else lies over the view.
        if (GetComponentInParents<PointerCatcher>() is { Enabled: false }) return;
        var speed = keys != 0 ? keys * keySpeed : forwards * view.Velocity[axis] + wheel * wheelPush;
        // Pushing against an end would make the strip tremble.
        var hidden = Math.Max(0, view.Content!.Size[axis] - ((Rectangle)Transform).Size[axis]);
        var scroll = forwards * view.Content.AnchoredPosition[axis];
        var isAtEnd = speed < 0 ? scroll <= 1 : scroll >= hidden - 1;
        if (!isAtEnd) view.Velocity = view.Horizontal ? new(-speed, 0) : new(0, speed);
    }

    private float KeyAxis()
    {
        if (InputMT.IsMenuSteered) return 0;
        return view.Horizontal ? Input.Axis("Horizontal") : -Input.Axis("Vertical");
    }
}
