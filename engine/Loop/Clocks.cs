using System.Diagnostics;

namespace Kelvo.Engine;

public interface IClock
{
    /// <summary>The seconds since the clock was made.</summary>
    double Real { get; }
    DateTime UtcNow { get; }
    TimeZoneInfo Zone { get; }
}

public sealed class SystemClock : IClock
{
    private readonly long start = Stopwatch.GetTimestamp();
    public double Real => Stopwatch.GetElapsedTime(start).TotalSeconds;
    public DateTime UtcNow => DateTime.UtcNow;
    public TimeZoneInfo Zone => TimeZoneInfo.Local;
}

/// <summary>A clock that only moves when <see cref="Advance"/> is called. <see cref="HeadlessHost"/> calls it once a frame.</summary>
public sealed class ManualClock : IClock
{
    public double Real { get; private set; }

    /// <summary>The first date is the same in every run, so that tests can repeat a run exactly.</summary>
    public DateTime UtcNow { get; set; } = new(2026, 6, 1, 12, 0, 0, DateTimeKind.Utc);
    public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Utc;

    public void Advance(double seconds)
    {
        Real += seconds;
        UtcNow += TimeSpan.FromSeconds(seconds);
    }
}
