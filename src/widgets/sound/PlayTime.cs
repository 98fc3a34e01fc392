namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Converts between the speed of a clip and the seconds that it takes. No clip can play at speed 0 or in 0 seconds, so in both cases the
/// normal speed is meant.
/// </summary>
internal static class PlayTime
{
    /// <summary>Gives the seconds that the clip takes. A clip with a negative speed plays backwards and takes equally long.</summary>
    public static float At(float speed, float length) => speed == 0 ? length : Math.Abs(length / speed);

    /// <summary>
    /// Gives the speed at which the clip takes so many seconds. For negative seconds the speed is negative, so the clip plays backwards.
    /// </summary>
    public static float SpeedFor(float seconds, float length) =>
        seconds == 0 || length == 0 || !float.IsFinite(seconds) ? 1 : length / seconds;
}
