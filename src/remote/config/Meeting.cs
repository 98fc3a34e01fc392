namespace Kelvo.ToolKit.Remote;

/// <summary>The occasion of a meeting. These values are never combined.</summary>
public enum ShowType { None = 0, Start = 1, Game = 2, Time = 4 }

/// <summary>A menu that a meeting can show. These values are never combined.</summary>
public enum Unit { None = 0, Manual = 1, Questionnaire = 2, PlumkinsNewGamePopup = 4 }

/// <summary>Tells which menus greet the user, and how often.</summary>
public sealed class Meeting
{
    public ShowType UsedType;
    public Dictionary<ShowType, Settings> meetingSettings = [];

    public Settings? GetSettings(ShowType type) => meetingSettings.GetValueOrDefault(type);

    /// <summary>
    /// There is a meeting after every NextShow launches. If FirstShow is smaller than NextShow, the first meeting comes earlier: with
    /// FirstShow 2 and NextShow 3, there is a meeting at the launches 2, 5, 8 and so on. With 0 for both, there is a meeting at every
    /// launch.
    /// </summary>
    public sealed class Settings
    {
        /// <summary>How many meetings may follow the first meeting.</summary>
        public int MaxShow;
        public int FirstShow, NextShow;
        public Unit[] Units = [];
    }
}

public static class RemoteDataDefaultParameters
{
    /// <summary>Used when there is no remote record. The questionnaire is shown at every start.</summary>
    public static Meeting FirstMeeting => new()
    {
        UsedType = ShowType.Start,
        meetingSettings = { [ShowType.Start] = new() { MaxShow = 9999, Units = [Unit.Questionnaire] } },
    };
}
