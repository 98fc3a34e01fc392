namespace Kelvo.Engine;

/// <summary>Waiting: nothing recognised yet. Failed: nothing more comes until all fingers are up.</summary>
public enum GestureState { Waiting, Began, Moved, Ended, Failed }

/// <summary>Recognises one kind of movement of one or more touches. Places are pixels from the bottom left, limits centimetres.</summary>
public abstract class Gesture
{
    private readonly HashSet<int> fingers = [];
    private bool enabled = true;

    /// <summary>Touches count only when they begin in here; empty is everywhere.</summary>
    public Rect Area { get; set; }

    /// <summary>The number of touches that it takes; −1 means any.</summary>
    public int Touches { get; set; } = 1;

    /// <summary>Code may end the gesture by setting <see cref="GestureState.Failed"/>.</summary>
    public GestureState State { get; set; }

    /// <summary>The middle of its touches.</summary>
    public Vector2 Location { get; private set; }

    /// <summary>Switching off forgets the touches that are down.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            enabled = value;
            if (value) return;
            fingers.Clear();
            Finish(GestureState.Waiting);
        }
    }

    /// <summary>It is raised when the gesture has begun or moved on.</summary>
    public event Action<Gesture>? Recognised;

    /// <summary>It is raised when a gesture that lasts is over.</summary>
    public event Action<Gesture>? Completed;

    protected Vector2 Start { get; private set; }
    protected Vector2 Step { get; private set; }
    protected double StartTime { get; private set; }
    protected float Seconds => (float)(Time.Unscaled - StartTime);

    protected static float ToCm(float pixels) => pixels / Gestures.PixelsPerCm;

    /// <summary>It is called in each frame while the touches are down.</summary>
    protected abstract void Held();

    /// <summary>It is called when the touches went up, but not when they were cancelled.</summary>
    protected virtual void Lifted() { }

    protected void Recognise(GestureState state)
    {
        State = state;
        Recognised.Raise(this);
    }

    /// <summary>This is true while some of its touches are down.</summary>
    internal bool Follows => fingers.Count > 0;

    internal void See(Touch[] touches)
    {
        if (!enabled) return;
        var before = fingers.Count;
        AddNewFingers(touches);
        if (fingers.Count == 0) return;
        var own = Array.FindAll(touches, t => fingers.Contains(t.Finger));
        // The game has swallowed the input. The fingers were not lifted, so this must not count as a tap.
        if (own.Length == 0)
        {
            End(cancelled: true);
            return;
        }
        var middle = Middle(own);
        var sameFingers = own.Length == before && fingers.Count == before;
        if (before == 0) Begin(middle);
        else if (!sameFingers) Recentre(middle);
        Step = middle - Location;
        Location = middle;
        if (Touches >= 0 && fingers.Count > Touches) Finish(GestureState.Failed);
        if (State != GestureState.Failed && (Touches < 0 || fingers.Count == Touches)) Held();
        ForgetLifted(own);
    }

    private void AddNewFingers(Touch[] touches)
    {
        foreach (var touch in touches)
            if (touch.Phase == TouchPhase.Began && Contains(touch.Position)) fingers.Add(touch.Finger);
    }

    private bool Contains(Vector2 place) => Area.width == 0 || Area.height == 0 || Area.Contains(place);

    private static Vector2 Middle(Touch[] touches)
    {
        var sum = default(Vector2);
        foreach (var touch in touches) sum += touch.Position;
        return sum / touches.Length;
    }

    /// <summary>Adding or lifting a finger shifts the middle, which must not count as movement.</summary>
    private void Recentre(Vector2 middle)
    {
        Start = Start + middle - Location;
        Location = middle;
    }

    private void ForgetLifted(Touch[] own)
    {
        if (Array.TrueForAll(own, t => t.Over))
        {
            var cancelled = Array.Exists(own, t => t.Phase == TouchPhase.Cancelled);
            End(cancelled);
            return;
        }
        var down = Array.FindAll(own, t => !t.Over);
        if (down.Length == own.Length) return;
        fingers.IntersectWith(down.Select(t => t.Finger));
        Recentre(Middle(down));
    }

    private void Begin(Vector2 place)
    {
        Start = place;
        Location = place;
        StartTime = Time.Unscaled;
        State = GestureState.Waiting;
    }

    private void End(bool cancelled)
    {
        fingers.Clear();
        if (!cancelled && State != GestureState.Failed) Lifted();
        if (State is GestureState.Began or GestureState.Moved) Finish(GestureState.Ended);
    }

    /// <summary>A gesture that has begun is reported as completed, even when an extra finger breaks it off.</summary>
    private void Finish(GestureState state)
    {
        var lasted = State is GestureState.Began or GestureState.Moved;
        State = state;
        if (lasted) Completed.Raise(this);
    }
}
