/*
 * Keeps the state of the rating prompt as integers in local preferences. Each property reads or
 * writes its stored value directly and holds no copy, so a change made through one object shows at
 * the next read through another. Nothing here calls LocalPrefs.Save.
 */
using Kelvo.ToolKit.Core;

namespace Kelvo.Legacy.ToolKit;

/// <summary>The counters of the rating prompt. They are stored in the local preference file, so all instances share them.</summary>
public sealed class RateAppPreferences
{
    public int GameFinishedCount { get => Read("gameFinishedCount"); set => Write("gameFinishedCount", value); }
    public int GameNotFinishedCount { get => Read("gameNotFinishedCount"); set => Write("gameNotFinishedCount", value); }
    public int ShowedCount { get => Read("rateAppShowedCount"); set => Write("rateAppShowedCount", value); }

    // This key looks like the key above, but it belongs to another counter.
    public int SystemRateUsShowedCount { get => Read("RateAppShowsCount"); set => Write("RateAppShowsCount", value); }
    /// <summary>
    /// Flags are stored as integers: true is written as 1 and false as 0, and any number other than
    /// 0 reads as true.
    /// </summary>
    public bool IsRated { get => Read("IsRated") != 0; set => Write("IsRated", value ? 1 : 0); }
    public bool IsFirstShowed { get => Read("isFirstShowed") != 0; set => Write("isFirstShowed", value ? 1 : 0); }

    /// <summary>
    /// The increment reads the stored value and writes it back one higher, so 2 becomes 3.
    /// </summary>
    public void IncrementGameFinished() => GameFinishedCount++;
    public void IncrementGameNotFinished() => GameNotFinishedCount++;
    public void IncrementShowedCount() => ShowedCount++;
    public void MarkAsRated() => IsRated = true;
    public void MarkAsFirstShowed() => IsFirstShowed = true;
    public void ResetShowedCount() => ShowedCount = 0;
    public void ResetGameFinishedCount() => GameFinishedCount = 0;
    public void ResetGameNotFinishedCount() => GameNotFinishedCount = 0;

    public override string ToString() => $"""
        ===RateAppPreferences===
        GameFinishedCount: {GameFinishedCount}
        GameNotFinishedCount: {GameNotFinishedCount}
        ShowedCount: {ShowedCount}
        IsRated: {IsRated}
        IsFirstShowed: {IsFirstShowed}
        """;

    /// <summary>
    /// The key gets a fixed prefix, so "IsRated" is read from "vnk/rw/IsRated". Write must build
    /// its key in the same way, or a written value would not be found again.
    /// </summary>
    private static int Read(string name) => LocalPrefs.GetInt(ReviewSettingManager.CreateLocalPrefsKey(name));

    private static void Write(string name, int value) => LocalPrefs.SetInt(ReviewSettingManager.CreateLocalPrefsKey(name), value);
}
