namespace Kelvo.Engine;

/// <summary>Waiting: nothing recognised yet. Failed: nothing more comes until all fingers are up.</summary>
public enum GestureState { Waiting, Began, Moved, Ended, Failed }

/// <summary>
/// Recognises one kind of movement of one or more touches. Positions are in pixels from the bottom left, limits in centimetres.
/// </summary>
public abstract class Gesture
{
    private readonly HashSet<int> fingers = [];
    private bool enabled = true;

    /// <summary>Only touches that begin in this area count. An empty area means the whole screen.</summary>
    public Rect Area { get; set; }

    /// <summary>The number of touches that make up the gesture; −1 means any number.</summary>
    public int Touches { get; set; } = 1;

    /// <summary>
    /// Code may end the gesture by setting <see cref="GestureState.Failed"/>. <see cref="Completed"/> is not raised then.
    /// </summary>
    public GestureState State { get; set; }

    /// <summary>The middle between all touches of the gesture.</summary>
    public Vector2 Location { get; private set; }

    /// <summary>Setting it to false also forgets the touches that are down.</summary>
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

    /// <summary>Raised when the gesture has begun or moved on.</summary>
    public event Action<Gesture>? Recognised;

    /// <summary>Raised when a gesture that had begun is over.</summary>
    public event Action<Gesture>? Completed;

    protected Vector2 Start { get; private set; }

    /// <summary>How far <see cref="Location"/> has moved since the previous frame.</summary>
    protected Vector2 Step { get; private set; }
    protected double StartTime { get; private set; }
    protected float Seconds => (float)(Time.Unscaled - StartTime);

    protected static float ToCm(float pixels) => pixels / Gestures.PixelsPerCm;

    /// <summary>Called in each frame while the touches are down.</summary>
    protected abstract void Held();

    /// <summary>Called when all touches were lifted, but not when they were cancelled.</summary>
    protected virtual void Lifted() { }

    protected void Recognise(GestureState state)
    {
        State = state;
        Recognised.Raise(this);
    }

    /// <summary>True while touches of this gesture are down.</summary>
    internal bool Follows => fingers.Count > 0;

    private bool IsGoingOn => State is GestureState.Began or GestureState.Moved;

    internal void See(Touch[] touches)
    {
        if (!enabled) return;
        var fingersBefore = fingers.Count;
        AddNewFingers(touches);
        if (fingers.Count == 0) return;
        var own = Array.FindAll(touches, t => fingers.Contains(t.Finger));
        // Touches vanish without being lifted when the game swallows the input. That must not count as a tap.
        if (own.Length == 0)
        {
            End(cancelled: true);
            return;
        }
        var middle = Middle(own);
        var hasNewFinger = fingers.Count > fingersBefore;
        // When MultiTouch is switched off, all fingers but the oldest vanish without being lifted.
        var hasVanishedFinger = own.Length < fingers.Count;
        if (fingersBefore == 0) Begin(middle);
        else if (hasNewFinger || hasVanishedFinger) Recentre(middle);
        Step = middle - Location;
        Location = middle;
        var takesAnyNumber = Touches < 0;
        if (!takesAnyNumber && fingers.Count > Touches) Finish(GestureState.Failed);
        var isComplete = takesAnyNumber || fingers.Count == Touches;
        if (isComplete && State != GestureState.Failed) Held();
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
        Start += middle - Location;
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
        if (down.Length == fingers.Count) return;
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
        // A gesture that is still waiting or has failed keeps its state.
        if (IsGoingOn) Finish(cancelled ? GestureState.Failed : GestureState.Ended);
    }

    /// <summary>Ends the gesture. If it had begun, Completed is raised, even when it has failed.</summary>
    private void Finish(GestureState state)
    {
        var wasGoingOn = IsGoingOn;
        State = state;
        if (wasGoingOn) Completed.Raise(this);
    }
}
