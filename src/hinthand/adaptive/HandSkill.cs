using System.Globalization;
using JollyDishes;

namespace Kelvo.ToolKit.HintHand;

/// <summary>
/// How well the child knows one game, 0 to 3, and so how long the hand waits. Quick successes raise it, touching without
/// success lowers it, and it fades while the game is not played. Times are real seconds.
/// </summary>
public sealed class HandSkill
{
    private const int Best = 3, DaysPerLevel = 10;
    private const double FailureSeconds = 20, AwaySeconds = 30, QuickSeconds = 6;
    private const string DateFormat = "MM/dd/yyyy";
    private static readonly (int first, int later)[] Delays = [(4, 6), (8, 12), (12, 18), (16, 24)];

    private string levelKey = "";
    private double lastTouch, lastSuccess, failsAt;

    public int Level { get; private set; }
    public bool IsAway { get; private set; }

    /// <summary>A hint was shown at this level; the next ones come later than the first.</summary>
    public bool Repeating { get; set; }
    public int Delay => Repeating ? Delays[Level].later : Delays[Level].first;

    public void Begin(string scene, DateTime today, double now)
    {
        var dateKey = $"Omnix/{scene}_LastSessionDate";
        levelKey = $"Omnix/{scene}_HandMode";
        if (PlayerPrefs.HasKey(dateKey))
        {
            var forgotten = Math.Max(0, DaysSince(PlayerPrefs.GetString(dateKey), today)) / DaysPerLevel;
            Level = Math.Max(0, Math.Clamp(PlayerPrefs.GetInt(levelKey), 0, Best) - forgotten);
        }
        PlayerPrefs.SetString(dateKey, today.ToString(DateFormat, CultureInfo.InvariantCulture));
        PlayerPrefs.SetInt(levelKey, Level);
        lastTouch = now;
        lastSuccess = now;
        failsAt = now + FailureSeconds;
        IsAway = false;
    }

    /// <summary>Each frame. Time in which the child is away, or in which the game does not judge, is no failure.</summary>
    public void Watch(double now, bool touching, bool judging)
    {
        if (!judging || touching && IsAway) failsAt = now + FailureSeconds;
        if (touching) lastTouch = now;
        IsAway = now - lastTouch >= AwaySeconds;
        if (!touching || now < failsAt) return;
        Change(-1);
        failsAt = now + FailureSeconds;
    }

    public void Succeed(double now)
    {
        if (now - lastSuccess < QuickSeconds) Change(+1);
        lastSuccess = now;
        failsAt = now + FailureSeconds;
    }

    private void Change(int by)
    {
        Level = Math.Clamp(Level + by, 0, Best);
        Repeating = false;
        PlayerPrefs.SetInt(levelKey, Level);
    }

    // Older versions wrote the separator of the device's culture.
    private static int DaysSince(string stored, DateTime today)
    {
        var text = string.Concat(stored.Select(c => char.IsAsciiDigit(c) ? c : '/'));
        var read = DateTime.TryParseExact(text, DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date);
        return read ? (today - date).Days : 0;
    }
}
