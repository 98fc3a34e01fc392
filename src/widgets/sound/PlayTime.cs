namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// How speed and duration of a clip belong together. No clip can play at speed 0 or in 0 seconds, so a 0 stands for the clip's own value.
/// </summary>
internal static class PlayTime
{
    /// <summary>The seconds that one pass takes, whichever way it runs.</summary>
    public static float At(float speed, float length) => speed == 0 ? length : Math.Abs(length / speed);

    /// <summary>The speed at which one pass takes so many seconds; negative seconds run backwards.</summary>
    public static float SpeedFor(float seconds, float length) =>
        seconds == 0 || length == 0 || !float.IsFinite(seconds) ? 1 : length / seconds;
}
