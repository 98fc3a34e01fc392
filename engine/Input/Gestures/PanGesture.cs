namespace Kelvo.Engine;

/// <summary>A finger that moves while it is down. Recognised is raised for every movement.</summary>
public sealed class PanGesture : Gesture
{
    /// <summary>
    /// A finger that has not moved for so long is at rest. After a shorter time, the device may just not have reported yet.
    /// </summary>
    private const float RestSeconds = 0.1f;
    private float movedAt;

    public float MinMoveCm { get; set; } = 0.5f;

    /// <summary>The last movement in pixels; zero while the finger rests.</summary>
    public Vector2 LastStep { get; private set; }
    public Vector2 LastStepCm => LastStep / Gestures.PixelsPerCm;

    protected override void Held()
    {
        if (State == GestureState.Waiting)
        {
            if (ToCm((Location - Start).Magnitude) >= MinMoveCm) Move(GestureState.Began);
            return;
        }
        if (Step != default) Move(GestureState.Moved);
        else if (Seconds - movedAt > RestSeconds) LastStep = default;
    }

    private void Move(GestureState state)
    {
        LastStep = Step;
        movedAt = Seconds;
        Recognise(state);
    }
}
