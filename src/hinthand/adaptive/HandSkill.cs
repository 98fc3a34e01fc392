using System.Globalization;
using JollyDishes;

namespace Kelvo.ToolKit.HintHand;

/// <summary>
/// Measures how well the child knows one game. The hand waits longer at a higher level. Quick successes raise the level, and touching the
/// screen without success lowers it. The level also drops while the game is not played. All times are real seconds.
/// </summary>
public sealed class HandSkill
{
    private const int Best = 3, DaysPerLevel = 10;
    private const double FailureSeconds = 20, AwaySeconds = 30, QuickSeconds = 6;
    private const string DateFormat = "MM/dd/yyyy";

    /// <summary>For each level, the seconds before the first hint and before later hints.</summary>
    private static readonly (int first, int later)[] Delays = [(4, 6), (8, 12), (12, 18), (16, 24)];

    private string levelKey = "";
    private double lastTouch, lastSuccess, failsAt;

    /// <summary>The level from 0 to 3.</summary>
    public int Level { get; private set; }
    public bool IsAway { get; private set; }

    /// <summary>
    /// Set from the first hint until the level rises or falls, even if the hand begins anew in between. While this is set, the hand waits
    /// longer.
    /// </summary>
    public bool WasHinted { get; private set; }
    public int Delay => WasHinted ? Delays[Level].later : Delays[Level].first;

    public void Begin(string scene, DateTime today, double now)
    {
        var dateKey = $"Omnix/{scene}_LastSessionDate";
        levelKey = $"Omnix/{scene}_HandMode";
        if (PlayerPrefs.HasKey(dateKey)) Level = LevelAfterBreak(DaysSince(PlayerPrefs.GetString(dateKey), today));
        PlayerPrefs.SetString(dateKey, today.ToString(DateFormat, CultureInfo.InvariantCulture));
        PlayerPrefs.SetInt(levelKey, Level);
        lastTouch = now;
        lastSuccess = now;
        failsAt = now + FailureSeconds;
        IsAway = false;
    }

    /// <summary>
    /// Called in every frame. Lowers the level when the child touches the screen and has had no success for 20 seconds. The 20 seconds
    /// start anew when a child who was away touches the screen again. While <paramref name="judging"/> is false, they do not run.
    /// </summary>
    public void Watch(double now, bool touching, bool judging)
    {
        var comesBack = touching && IsAway;
        if (comesBack || !judging) failsAt = now + FailureSeconds;
        if (touching) lastTouch = now;
        IsAway = now - lastTouch >= AwaySeconds;
        if (!touching || now < failsAt) return;
        Change(-1);
        failsAt = now + FailureSeconds;
    }

    /// <summary>Called when the hand has shown a move.</summary>
    public void Hint() => WasHinted = true;

    /// <param name="mayRise">Whether the level rises if the success was quick.</param>
    public void Succeed(double now, bool mayRise = true)
    {
        var isQuick = now - lastSuccess < QuickSeconds;
        if (isQuick && mayRise) Change(+1);
        lastSuccess = now;
        failsAt = now + FailureSeconds;
    }

    private int LevelAfterBreak(int days)
    {
        var lostLevels = Math.Max(0, days) / DaysPerLevel;
        return Math.Max(0, Math.Clamp(PlayerPrefs.GetInt(levelKey), 0, Best) - lostLevels);
    }

    private void Change(int by)
    {
        Level = Math.Clamp(Level + by, 0, Best);
        WasHinted = false;
        PlayerPrefs.SetInt(levelKey, Level);
    }

    // Older versions stored the date with the separator of the device's language, for example with dots.
    private static int DaysSince(string stored, DateTime today)
    {
        var text = string.Concat(stored.Select(c => char.IsAsciiDigit(c) ? c : '/'));
        var read = DateTime.TryParseExact(text, DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date);
        return read ? (today - date).Days : 0;
    }
}
