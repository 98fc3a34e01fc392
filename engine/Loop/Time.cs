namespace Kelvo.Engine;

/// <summary>
/// Holds all clocks of the game. Each frame adds its length times <see cref="Scale"/> to the game time, which then stays the same until the
/// next frame.
/// </summary>
public static class Time
{
    internal const int FramesPerSecond = 60;

    /// <summary>Every frame counts as this many seconds, however long it really took.</summary>
    public const float FrameLength = 1f / FramesPerSecond;

    /// <summary>
    /// A wait already counts as over when only this many seconds are missing. Otherwise, the small rounding errors in the sum of many frame
    /// lengths would make some waits last a frame too long.
    /// </summary>
    internal const double RoundingError = 1e-6;

    private static bool inPhysicsStep;

    static Time() => Statics.OnReset(() =>
    {
        Clock = new SystemClock();
        Now = 0;
        Scale = 1;
        FrameCount = 0;
        PhysicsStep = 0.02f;
        inPhysicsStep = false;
        Smoothed = FrameLength;
        Unscaled = 0;
    });

    /// <summary>
    /// Returns how many frames the game runs in a time. Subtracting a thousandth keeps a rounding error from adding a frame.
    /// </summary>
    internal static int FramesIn(float seconds) => Math.Max(0, Mathf.CeilToInt(seconds * FramesPerSecond - 0.001f));

    /// <summary>Game seconds since the start, constant within a frame.</summary>
    public static double Now { get; private set; }

    /// <summary><see cref="Now"/> as a float.</summary>
    public static float Seconds => (float)Now;

    /// <summary>The seconds of all frames so far, whatever <see cref="Scale"/> was.</summary>
    public static double Unscaled { get; private set; }

    /// <summary>The game seconds of this frame. During a physics step it is the length of the step.</summary>
    public static float Delta => inPhysicsStep ? PhysicsStep : FrameLength * Scale;
    public static float UnscaledDelta => FrameLength;

    /// <summary>
    /// How far something moves, turns or fades in this frame, at a speed per second. Without a speed the step is endless, so that every
    /// goal is reached at once.
    /// </summary>
    public static float StepAt(float speed) => speed > 0 ? speed * Delta : float.PositiveInfinity;

    /// <summary>The game seconds of a frame, following changes of <see cref="Scale"/> little by little.</summary>
    public static float Smoothed { get; private set; } = FrameLength;

    /// <summary>The game seconds of a physics step. With a step of 0, a frame would never finish its physics steps.</summary>
    public static float PhysicsStep { get; set => field = MathF.Max(value, 0.001f); } = 0.02f;

    /// <summary>
    /// How fast game time passes, from 0 to 100. At 0, all waits, fades and clips that use game time stand still. Above 100, the many
    /// physics steps of one frame would take too long.
    /// </summary>
    public static float Scale { get; set => field = Math.Clamp(value, 0, 100); } = 1;
    public static int FrameCount { get; private set; }

    /// <summary>Game seconds since the active scene was loaded.</summary>
    public static float SinceSceneLoad => (float)(Now - (Scenes.Active?.LoadTime ?? 0));

    /// <summary>Real seconds since launch, read at the moment of the call.</summary>
    public static double Real => Clock.Real;
    public static DateTime UtcNow => Clock.UtcNow;
    public static DateTime LocalNow => TimeZoneInfo.ConvertTimeFromUtc(UtcNow, Zone);
    public static TimeZoneInfo Zone => Clock.Zone;

    /// <summary>The only source of real time. Tests can replace it.</summary>
    public static IClock Clock { get; set; } = new SystemClock();

    internal static void NextFrame()
    {
        FrameCount++;
        Now += FrameLength * Scale;
        Unscaled += FrameLength;
        const float shareOfChange = 0.2f;
        Smoothed += (FrameLength * Scale - Smoothed) * shareOfChange;
    }

    internal static void InPhysicsStep(bool inside) => inPhysicsStep = inside;
}
