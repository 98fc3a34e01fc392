namespace Kelvo.Engine;

public enum SwipeDirection { None, Left, Right }

/// <summary>A movement to the left or right. It is recognised as soon as it is long enough, and only once for each touch.</summary>
public sealed class SwipeGesture : Gesture
{
    public float MinMoveCm { get; set; } = 1;

    /// <summary>How far the finger may stray up or down.</summary>
    public float MaxStrayCm { get; set; } = 1.5f;
    public SwipeDirection Direction { get; private set; }

    /// <summary>The speed in centimetres a second, never negative.</summary>
    public float Speed { get; private set; }

    protected override void Held()
    {
        if (State != GestureState.Waiting) return;
        var way = Location - Start;
        if (ToCm(MathF.Abs(way.y)) > MaxStrayCm)
        {
            State = GestureState.Failed;
            return;
        }
        var moved = ToCm(MathF.Abs(way.x));
        if (moved < MinMoveCm) return;
        Direction = way.x < 0 ? SwipeDirection.Left : SwipeDirection.Right;
        // At least the length of one frame counts, so that the time is never zero.
        Speed = moved / MathF.Max(Seconds, Time.FrameLength);
        Recognise(GestureState.Ended);
    }
}
