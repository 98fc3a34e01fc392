using Kelvo.Engine;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Shell;

/// <summary>What opens a menu.</summary>
public enum Source { Meeting = 3, MeetingFirst = 14 }

public interface IMeetingMenusParameters
{
    /// <summary>Which of the two sets of menus is in turn.</summary>
    Source MeetingOrMeetingFirst { get; }
    bool IsNeedToShow { get; }
}

/// <summary>Counts the launches and decides, once a run, whether this one greets the user with menus.</summary>
public sealed class MeetingMenusParameters : IMeetingMenusParameters
{
    private const string MeetingKeyPrefix = "metting";

    public MeetingMenusParameters() => RecalculateParameters();

    public bool IsNeedToShow { get; private set; }

    /// <summary>This is true until the menus have been shown once.</summary>
    public bool IsFirstShow => ShowCount == 0;

    /// <summary>The present showing is counted already, so that the first one finds a 1.</summary>
    public Source MeetingOrMeetingFirst => ShowCount < 2 ? Source.MeetingFirst : Source.Meeting;

    public int StartCount { get => Read(nameof(StartCount)); set => Write(nameof(StartCount), value); }

    /// <summary>Launches since the last showing.</summary>
    public int TryToShowCount { get => Read(nameof(TryToShowCount)); set => Write(nameof(TryToShowCount), value); }
    public int ShowCount { get => Read(nameof(ShowCount)); set => Write(nameof(ShowCount), value); }

    public void RecalculateParameters()
    {
        var meeting = RemoteData.GetMeeting;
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
        if (ShowCount == 0 && TryToShowCount >= settings.FirstShow) return true;
        // This also brings the first showing, where NextShow is the smaller number. The first one does not count towards the limit.
        return ShowCount <= settings.MaxShow && TryToShowCount >= settings.NextShow;
    }

    private static int Read(string name) => Settings.GetInt($"{MeetingKeyPrefix}_{name}");
    private static void Write(string name, int value) => Settings.SetInt($"{MeetingKeyPrefix}_{name}", value);
}
