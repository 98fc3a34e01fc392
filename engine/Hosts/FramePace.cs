namespace Kelvo.Engine;

/// <summary>Keeps the game at 60 frames a second, whatever the refresh rate of the monitor is.</summary>
internal sealed class FramePace(double now)
{
    private const int MostMissed = 4;
    private const double FrameSeconds = 1.0 / Time.FramesPerSecond;
    private double due = now;

    /// <summary>Returns the seconds until the next frame is due, and 0 or less when it is due now.</summary>
    public double Until(double now) => due - now;

    /// <summary>
    /// Returns how many missed frames the game has to run without drawing them, before it draws the next frame. The game never makes up for
    /// more than <see cref="MostMissed"/> frames, so that nothing jumps after a scene has loaded.
    /// </summary>
    public int Begin(double now)
    {
        var missed = Math.Max(0, (int)((now - due) / FrameSeconds));
        due = missed > MostMissed ? now + FrameSeconds : due + (missed + 1) * FrameSeconds;
        return Math.Min(missed, MostMissed);
    }

    /// <summary>Call it after a time in which the game stood still.</summary>
    public void Restart(double now) => due = now;
}
