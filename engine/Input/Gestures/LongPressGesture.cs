namespace Kelvo.Engine;

/// <summary>A touch that stays at its place for a while. The gesture is completed when the finger is lifted.</summary>
public sealed class LongPressGesture : Gesture
{
    public float MinSeconds { get; set; } = 0.5f;
    public float MaxMoveCm { get; set; } = 1.1f;

    protected override void Held()
    {
        if (State != GestureState.Waiting) return;
        if (ToCm((Location - Start).Magnitude) > MaxMoveCm) State = GestureState.Failed;
        else if (Seconds >= MinSeconds) Recognise(GestureState.Began);
    }
}
