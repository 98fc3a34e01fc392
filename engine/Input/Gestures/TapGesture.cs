/*
 * Fails a touch that lasts or strays too far, otherwise recognises it on lifting.
 */
namespace Kelvo.Engine;

/// <summary>A short touch that stays where it is.</summary>
public sealed class TapGesture : Gesture
{
    public float MaxSeconds { get; set; } = 1;
    public float MaxMoveCm { get; set; } = 1.1f;

    protected override void Held()
    {
        // With the defaults, 1.2 seconds fails, and Gesture then skips Lifted.
        if (Seconds > MaxSeconds || ToCm((Location - Start).Magnitude) > MaxMoveCm) State = GestureState.Failed;
    }

    protected override void Lifted() => Recognise(GestureState.Ended);
}
