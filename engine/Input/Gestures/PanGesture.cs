namespace Kelvo.Engine;

/// <summary>A finger that draws something along. It is recognised anew with every movement.</summary>
public sealed class PanGesture : Gesture
{
    public float MinMoveCm { get; set; } = 0.5f;

    /// <summary>The last movement, in pixels and in centimetres.</summary>
    public Vector2 LastStep { get; private set; }
    public Vector2 LastStepCm => LastStep / Gestures.PixelsPerCm;

    protected override void Held()
    {
        if (State == GestureState.Waiting)
        {
            if (ToCm((Location - Start).Magnitude) < MinMoveCm) return;
            LastStep = Step;
            Recognise(GestureState.Began);
        }
        else if (Step != default)
        {
            LastStep = Step;
            Recognise(GestureState.Moved);
        }
    }
}
