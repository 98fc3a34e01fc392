using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Shell;

/// <summary>Greets the user with menus on the first start screen of a run.</summary>
public sealed class MeetingMenusExecutor : Script
{
    private const string PopupPlumkinsWasOpened = "PopupPlumkinsWasOpened";

    private static readonly ILog log = LogFactory.CreateFor<MeetingMenusExecutor>();

    private IMeetingMenuInstantiater? menuInstantiater;
    private IMeetingMenusParameters? parameters;

    static MeetingMenusExecutor() => Statics.OnReset(() => Executed = false);

    /// <summary>Set when a start screen of this run has dealt with the menus. Later start screens then show none.</summary>
    public static bool Executed { get; private set; }

    public void Construct(IMeetingMenuInstantiater menus, IMeetingMenusParameters meetingParameters)
    {
        menuInstantiater = menus;
        parameters = meetingParameters;
    }

    public Meeting.Settings? MeetingSetting => IsNewUser ? FirstSettings : CurrentMeetingSettings;
    public Meeting.Settings? FirstSettings => Used(RemotesData.StartScreenRemotes.FirstMeeting.Read<Meeting>());
    public Meeting.Settings? CurrentMeetingSettings => Used(RemoteData.GetMeeting);

    private bool IsNewUser => parameters!.MeetingOrMeetingFirst == Source.MeetingFirst;

    /// <summary>Without valid settings nothing is shown; the next start screen tries again.</summary>
    public void InstantiateMenus()
    {
        if (MeetingSetting is not { Units: { } chosen })
        {
            log.Error("The meeting has no settings for its UsedType");
            return;
        }
        List<Unit> units = [.. chosen];
        AddNewGamePopup(units);
        menuInstantiater!.Execute([.. units]);
        Executed = true;
    }

    /// <summary>
    /// Only the first call for a user can add the popup about a new game. If the user is new then, or if NewGame is off, the user never
    /// gets the popup.
    /// </summary>
    public void AddNewGamePopup(List<Unit> units)
    {
        var isFirstCall = Settings.GetInt(PopupPlumkinsWasOpened) != 1;
        if (isFirstCall && !IsNewUser && NewGamePopupSettings.Current.NewGame) units.Add(Unit.PlumkinsNewGamePopup);
        Settings.SetInt(PopupPlumkinsWasOpened, 1);
    }

    /// <summary>
    /// Removes the video that explains the app, unless the user's language is English. The video has only English speech. At present, no
    /// code calls this method.
    /// </summary>
    public void RemoveManualNonEnglish(List<Unit> units)
    {
        if (AppState.instance.currentLang != VornAppUILang.en) units.Remove(Unit.Manual);
    }

    protected override void OnStart()
    {
        if (!Executed && menuInstantiater != null && parameters != null) InstantiateMenus();
    }

    private static Meeting.Settings? Used(Meeting? meeting) => meeting?.GetSettings(meeting.UsedType);
}
