using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Lets a thing follow the finger until the finger lifts. The graph enters the state on "MouseMT/Down", and leaves it on the event.
/// </summary>
public sealed class Drag : MachineAction
{
    /// <summary>A tapping finger may slide this far, in units of the world.</summary>
    private const float TapReach = 60;

    /// <summary>A child who loses the thing and catches it again within this time goes on carrying it.</summary>
    private const float CatchSeconds = 0.3f;
    private const float ReturnSeconds = 0.3f;

    public OwnerVar movementGO = new();

    /// <summary>The held thing grows by this factor, within <see cref="ScaleTime"/> seconds.</summary>
    public Var<float> scaleMultiplier = 1f, ScaleTime = 0f;

    /// <summary>The thing's depth during the drag. Without a value, the thing keeps its own depth.</summary>
    public Var<float> z = new();
    public string? onMouseUp;

    /// <summary>If this event is given, it replaces <see cref="onMouseUp"/> when the child has only tapped the thing.</summary>
    public string? onTap;

    private Transform? thing;
    private LatestHold hold = new();

    /// <summary>The thing's own place and scale.</summary>
    private Vector3 home, ownScale;

    /// <summary>Where the thing and the finger were when the drag began.</summary>
    private Vector3 takenAt;
    private Vector2 pressedAt;
    private float heldSeconds;

    /// <summary>A thing that was carried about and put back is not tapped. A press that was broken off is no tap either.</summary>
    private bool IsTapped => !hold.IsCarried && !Finger.IsBrokenOff;

    public override void Enter()
    {
        thing = movementGO.Value?.Transform;
        if (!thing) return;
        takenAt = thing.Position;
        pressedAt = Finger.Point;
        heldSeconds = 0;

        // A thing that still bounces or flies has its own place and scale only at the end.
        Tweens.Complete(thing);
        home = thing.Position;
        ownScale = thing.LocalScale;
        // The finger holds the thing where it was caught.
        thing.Position = takenAt;

        hold = thing.Remembered<LatestHold>();
        if (Time.Now > hold.EndedAt + CatchSeconds) hold.IsCarried = false;
    }

    public override void Update()
    {
        if (Finger.IsDown) Carry();
        else LetGo();
    }

    public override void Exit()
    {
        if (!thing) return;
        if (ScaleTime.Value > 0) SoftChange.Begin(thing, ScaleTime.Value);
        thing.LocalScale = ownScale;
    }

    private void Carry()
    {
        if (!thing) return;
        Finger.Keep();
        heldSeconds += Time.Delta;
        var growth = Mathf.Lerp(1, scaleMultiplier.Value, Mathf.Progress(heldSeconds, ScaleTime.Value));
        thing.LocalScale = Vector3.Scale(ownScale, new(growth, growth, 1));

        var way = Finger.Point - pressedAt;
        thing.Position = new(takenAt.x + way.x, takenAt.y + way.y, z.Or(home.z));
        hold.IsCarried |= way.Magnitude > TapReach;
        hold.EndedAt = Time.Now;
    }

    private void LetGo()
    {
        // When the press is broken off, for example because the window loses the focus, the child has not dropped the thing. So the graph
        // finds it in its own place.
        if (thing && Finger.IsBrokenOff)
        {
            SoftChange.Begin(thing, ReturnSeconds);
            thing.Position = home;
        }
        if (IsTapped && onTap != null) Send(onTap);
        else Send(onMouseUp);
    }

    /// <summary>How a finger last held the thing, in whatever state.</summary>
    private sealed class LatestHold
    {
        public double EndedAt;

        /// <summary>Whether the thing was carried away from where the finger had taken it.</summary>
        public bool IsCarried;
    }
}
