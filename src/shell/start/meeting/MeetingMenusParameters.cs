using Kelvo.Engine;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Shell;

/// <summary>The occasion on which a menu opens.</summary>
public enum Source { Meeting = 3, MeetingFirst = 14 }

public interface IMeetingMenusParameters
{
    /// <summary>Whether the menus for the first meeting are shown or the menus for later meetings.</summary>
    Source MeetingOrMeetingFirst { get; }

    bool IsNeedToShow { get; }
}

/// <summary>Counts the launches of the game, and decides at each launch whether menus greet the user.</summary>
public sealed class MeetingMenusParameters : IMeetingMenusParameters
{
    private const string MeetingKeyPrefix = "metting";

    public MeetingMenusParameters() => RecalculateParameters();

    public bool IsNeedToShow { get; private set; }

    /// <summary>True before the first meeting. During the first meeting it is already false.</summary>
    public bool IsFirstShow => ShowCount == 0;

    /// <summary>ShowCount already includes the present meeting, so it is 1 during the first meeting.</summary>
    public Source MeetingOrMeetingFirst => ShowCount < 2 ? Source.MeetingFirst : Source.Meeting;

    public int StartCount { get => Read(nameof(StartCount)); set => Write(nameof(StartCount), value); }

    /// <summary>The number of launches since the menus were last shown.</summary>
    public int TryToShowCount { get => Read(nameof(TryToShowCount)); set => Write(nameof(TryToShowCount), value); }

    public int ShowCount { get => Read(nameof(ShowCount)); set => Write(nameof(ShowCount), value); }

    public void RecalculateParameters()
    {
        var meeting = RemoteData.GetMeeting;
        // Menus that open on another occasion do not depend on the number of launches.
        if (meeting.UsedType != ShowType.Start) return;
        StartCount++;
        TryToShowCount++;
        if (meeting.GetSettings(ShowType.Start) is not { } settings || !IsDue(settings)) return;
        ShowCount++;
        TryToShowCount = 0;
        IsNeedToShow = true;
    }

    private bool IsDue(Meeting.Settings settings)
    {
        // ShowCount includes the first meeting, and MaxShow does not.
        var isLimitReached = ShowCount > settings.MaxShow;
        var isNextDue = !isLimitReached && TryToShowCount >= settings.NextShow;
        // The first meeting may also come after FirstShow launches, if these are fewer.
        var isFirstDue = IsFirstShow && TryToShowCount >= settings.FirstShow;
        return isFirstDue || isNextDue;
    }

    private static int Read(string name) => Settings.GetInt($"{MeetingKeyPrefix}_{name}");
    private static void Write(string name, int value) => Settings.SetInt($"{MeetingKeyPrefix}_{name}", value);
}
