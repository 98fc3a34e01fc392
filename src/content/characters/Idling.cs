using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Breath, blinks and glances, each character at its own pace.</summary>
internal sealed class Idling
{
    private const float BlinkSeconds = 0.2f, DoubleBlinkChance = 0.2f, DoubleBlinkSeconds = 0.28f;

    // The breath is an angle in radians, and pace is its speed in radians per second.
    private float breath, pace, untilBlink, untilGlance, sinceBlink = BlinkSeconds;
    private Vector2 glance, gaze;

    /// <summary>1 means open, and a value near 0 means shut.</summary>
    public float EyesOpen => sinceBlink >= BlinkSeconds ? 1 : 1 - 0.92f * MathF.Sin(sinceBlink / BlinkSeconds * MathF.PI);

    public void Blink() => sinceBlink = 0;

    /// <summary>Goes on by one frame, and returns the stance with breath and glance added.</summary>
    public Stance AddTo(Stance stance, bool lively, bool resting)
    {
        sinceBlink += Time.Delta;
        if (!lively) return stance;
        var isFirstFrame = pace == 0;
        if (isFirstFrame)
        {
            breath = Rng.Range(0, 20f);
            pace = Rng.Range(2.2f, 3);
            untilBlink = Rng.Range(0.3f, 4);
            untilGlance = Rng.Range(1, 6f);
        }
        breath += pace * Time.Delta;
        BlinkNowAndThen();
        Glance(resting);
        stance.stretch += 0.018f * MathF.Sin(breath);
        stance.lean += 1.4f * MathF.Sin(breath / 2);
        // The arms follow the breath a moment later, and the right arm a little later than the left one.
        stance.armL += 0.07f * MathF.Sin(breath - 0.8f);
        stance.armR += 0.07f * MathF.Sin(breath - 1.2f);
        stance.gazeX += gaze.x;
        stance.gazeY += gaze.y;
        return stance;
    }

    private void BlinkNowAndThen()
    {
        untilBlink -= Time.Delta;
        if (untilBlink > 0) return;
        Blink();
        untilBlink = Rng.Value < DoubleBlinkChance ? DoubleBlinkSeconds : Rng.Range(2, 5f);
    }

    private void Glance(bool resting)
    {
        untilGlance -= Time.Delta;
        if (untilGlance <= 0) LookElsewhere();
        gaze = Vector2.Lerp(gaze, resting ? glance : Vector2.Zero, 14 * Time.Delta);
    }

    /// <summary>A short look aside is followed by a longer one straight ahead.</summary>
    private void LookElsewhere()
    {
        if (glance == Vector2.Zero)
        {
            glance = Rng.InsideCircle(0.8f);
            untilGlance = Rng.Range(0.6f, 1.4f);
            return;
        }
        glance = Vector2.Zero;
        untilGlance = Rng.Range(2.5f, 7);
    }
}
