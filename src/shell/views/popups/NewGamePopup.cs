using Kelvo.Engine;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Shell;

/// <summary>The remote settings of the popup: whether it appears, and in which layout.</summary>
public sealed record NewGamePopupSettings
{
    private const string LayoutA = "MenuA";

    public bool NewGame { get; init; }
    public string? Menu { get; init; }

    public bool UsesLayoutA => Menu == LayoutA;

    /// <summary>The present remote settings. If they cannot be read, these are the defaults.</summary>
    public static NewGamePopupSettings Current =>
        RemotesData.StartScreenRemotes.NewGamePopup.Read<NewGamePopupSettings>() ?? new();

    public static NewGamePopupSettings FromJson(string json) => JsonMapper.Read<NewGamePopupSettings>(json) ?? new();
}

/// <summary>Invites the user to play.</summary>
[ToolkitDependency]
public sealed class NewGamePopupView : View
{
    public SceneObject? MenuA, MenuB;

    protected override void OnWake()
    {
        var layoutA = NewGamePopupSettings.Current.UsesLayoutA;
        MenuA?.SetActive(layoutA);
        MenuB?.SetActive(!layoutA);
    }
}

/// <summary>Closes the popup and moves the main screen to the games.</summary>
public sealed class NewGamePopupPlayButton : PressButton, IViewButton
{
    [Inject] private IViewState? state;
    [Inject] private IScrollFacade? scroll;

    public void Click() => BounceAndTell(() =>
    {
        state!.CloseCurrentView();
        scroll!.MoveToContributor(ContributionApp.JollyDish);
    });

    protected override void OnPress() => Click();
}

/// <summary>Reports how the popup was answered.</summary>
public sealed class NewGamePopupSubscriber : Script
{
    public NewGamePopupView? newGamePopupView;
    public CloseViewButton? CloseButton, BlackBackgroundButton;
    public NewGamePopupPlayButton? PlayButton;
    [Authored] private ContributionApp contributionApp;
    [Inject] private IPopupSegment? segment;

    protected override void OnWake() =>
        newGamePopupView!.OnViewOpened.Add(() => segment!.SendPopupMenuShow(contributionApp, NewGamePopupSettings.Current.Menu ?? ""));

    protected override void OnStart()
    {
        Report(CloseButton, "close");
        Report(BlackBackgroundButton, "touch");
        Report(PlayButton, "click");
    }

    private void Report(IViewButton? button, string action) =>
        button?.OnClick.Add(() => segment!.SendPopupMenuClose(action, contributionApp, NewGamePopupSettings.Current.Menu ?? ""));
}
