using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// Makes guessing slow: after a wrong answer there is a pause, and each further wrong answer makes the next pause longer. A right answer
/// does not shorten the pauses, because a guess is right one time in three.
/// </summary>
public static class WrongAnswers
{
    private const double FirstPause = 5, LongestPause = 60, MemorySeconds = 600;

    private static int count;
    private static double lastTime;

    static WrongAnswers() => Statics.OnReset(() => count = 0);

    /// <summary>How many seconds the pause still lasts.</summary>
    public static double SecondsLeft
    {
        get
        {
            if (count == 0) return 0;
            var pause = Math.Min(LongestPause, FirstPause * Math.Pow(2, count - 1));
            return Math.Max(0, lastTime + pause - Time.Unscaled);
        }
    }

    public static void Add()
    {
        if (Time.Unscaled - lastTime > MemorySeconds) count = 0;
        count++;
        lastTime = Time.Unscaled;
    }
}
