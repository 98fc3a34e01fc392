namespace Kelvo.Engine;

/// <summary>
/// Holds all clocks of the game. Game time stands still within a frame and moves by the frame length times <see cref="Scale"/>.
/// </summary>
public static class Time
{
    public const float FrameLength = 1 / 60f;

    /// <summary>Sums of frame lengths miss round numbers by a rounding error, so anything within this of its time counts as due.</summary>
    internal const double Epsilon = 1e-6;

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

    /// <summary>Game seconds since the start, constant within a frame.</summary>
    public static double Now { get; private set; }

    /// <summary><see cref="Now"/> as a float.</summary>
    public static float Seconds => (float)Now;

    /// <summary>Unscaled seconds of the frames so far.</summary>
    public static double Unscaled { get; private set; }

    /// <summary>Game seconds of this frame; inside a physics step that step's length.</summary>
    public static float Delta => inPhysicsStep ? PhysicsStep : FrameLength * Scale;
    public static float UnscaledDelta => FrameLength;

    /// <summary>The game seconds of a frame, following changes of <see cref="Scale"/> little by little.</summary>
    public static float Smoothed { get; private set; } = FrameLength;
    public static float PhysicsStep { get; set => field = MathF.Max(value, 0.001f); } = 0.02f;

    /// <summary>
    /// The scale goes from 0 to 100. At 0 game-time waits, fades and clips stand still; beyond 100 a frame's physics steps would never end.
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

    /// <summary>The one source of real time, replaceable as a whole.</summary>
    public static IClock Clock { get; set; } = new SystemClock();

    internal static void NextFrame()
    {
        FrameCount++;
        Now += FrameLength * Scale;
        Unscaled += FrameLength;
        Smoothed += (FrameLength * Scale - Smoothed) * 0.2f;
    }

    internal static void InPhysicsStep(bool inside) => inPhysicsStep = inside;
}
