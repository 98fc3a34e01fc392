namespace Kelvo.Engine;

/// <summary>Makes 60 frames a second by the clock, whatever the monitor does.</summary>
internal sealed class FramePace(double now)
{
    private const int MostMissed = 4;
    private const double Length = 1 / 60.0;
    private double due = now;

    /// <summary>The seconds until the next frame; 0 or less when it is time.</summary>
    public double Until(double now) => due - now;

    /// <summary>
    /// Returns how many missed frames the game has to run undrawn before the next one. Beyond the limit the lost time is dropped, so that
    /// nothing jumps after a scene has loaded.
    /// </summary>
    public int Begin(double now)
    {
        var missed = Math.Max(0, (int)((now - due) / Length));
        due = missed > MostMissed ? now + Length : due + (missed + 1) * Length;
        return Math.Min(missed, MostMissed);
    }

    /// <summary>Call it after a time in which the game stood still.</summary>
    public void Restart(double now) => due = now;
}
