using System.Collections;
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;
using Kelvo.ToolKit.Shell;
using static JollyDishes.QX_AnalyticsActions.MiniGame;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>
/// Shows the navigation buttons of each scene, does what they are pressed for, and opens the next game when a game is over.
/// </summary>
public sealed class NavigationButtonsManager : KeptModule<NavigationButtonsManager>
{
    private const float SecondsBeforeNextGame = 3, SecondsAroundRating = 1;

    public NavigationButton[] navigationButtons = [];

    [Inject] private IHomeButtonReaction? homeButtonReaction;
    private ShowAdsGate? showAdsGate;
    private IFader? fader;
    private bool isApplicationFocus = true;
    private Routine? choice;

    /// <summary>True when the next game opens by itself and not because the child has pressed the button.</summary>
    private bool leadsOnByItself;

    static NavigationButtonsManager() => Statics.OnReset(() => HomeButtonPressed = null);

    public static event Action? HomeButtonPressed;

    public static bool IsInterstitialAdOnBackButtonEnabled { get; private set; }
    public static bool IsInterstitialAdOnReloadButtonEnabled { get; private set; }
    public static bool IsInterstitialAdOnNextGameButtonEnabled { get; private set; }

    private static bool IsViewOpen => AppState.instance.uiViewMode != 0;

    public void Construct(ShowAdsGate gate) => showAdsGate = gate;

    public void HideAllNavigationButtons()
    {
        // Buttons that have been destroyed are removed from the list.
        navigationButtons = Array.FindAll(navigationButtons, button => button);
        foreach (var button in navigationButtons) button.Hide();
    }

    public void ForceManageNavigationButtonsOnCurrentScene() => ChooseSoon(SceneManager.CurrentName);

    /// <summary>
    /// Moves the buttons for reloading and for the next game to the middle of the screen. If the child presses no button, the next game
    /// opens after a few seconds.
    /// </summary>
    public void PlayEndGameReloadAnimation()
    {
        if (SceneManager.CurrentType != SceneType.Game) return;
        if (Find<NavigationButtonReload>() is { } reload) StartRoutine(OfferReload(reload));
        if (Find<NavigationButtonNextGame>() is { } next) StartRoutine(OfferNextGame(next));
    }

    public void OnBackButtonPressed()
    {
        if (!PassesAds(IsInterstitialAdOnBackButtonEnabled, "Back")) return;
        // The button shows an ad everywhere, but leads to the map only from a game, for old scenes.
        if (SceneManager.CurrentType != SceneType.Game) return;
        EscapeReport.SendAll(SceneManager.CurrentName, ButtonEscape.back);
        OnMapButtonPressed();
    }

    public void OnReloadButtonPressed()
    {
        if (!PassesAds(IsInterstitialAdOnReloadButtonEnabled, "Reload")) return;
        EscapeReport.SendAll(SceneManager.CurrentName, ButtonEscape.restart);
        SceneManager.Instance?.LoadScene(SceneManager.CurrentName, waitBeforeLoadScene: 0);
    }

    public void OnNextGameButtonPressed()
    {
        // The next game is opening by itself already. Asked once more, IGameRoute would choose the game after that one.
        if (SceneManager.IsLoading) return;
        if (!PassesAds(IsInterstitialAdOnNextGameButtonEnabled, "Next Game")) return;
        var game = SceneManager.CurrentName;
        EscapeReport.SendNext(game);
        ZX_AnalyticsController.IfRunning?.Notify(ZX_AnalyticsController.ActionTypes.MiniGamePlayNext, null);
        var next = Search.First<IGameRoute>()?.ChooseNext() ?? GameRangeCollections.Instance?.NextAfter(game) ?? CurrentMapName.Get();
        if (leadsOnByItself) SceneManager.Instance?.LeadOn(next);
        else SceneManager.Instance?.LoadScene(next, waitBeforeLoadScene: 0);
    }

    public void OnHomeButtonPressed()
    {
        if (SceneManager.IsBusy) return;
        showAdsGate?.InvokeHideBannerAd();
        homeButtonReaction?.OnButtonHomePressed();
        HomeButtonPressed.Raise();
    }

    public void OnSettingsButtonPressed()
    {
        // The settings do not open over a promo.
        if (AppState.instance.uiViewMode == VornAppUIViewMode.CrossPromotionView) return;
        // While the settings appear, a tap on a game's icon must not open the game.
        SceneManager.Instance?.FreezeSceneManagement(UIElement.Seconds);
        SettingsManager.Instance?.Show();
    }

    public void OnMapButtonPressed() => SceneManager.Instance?.LoadMap();
    public void OnLevelCompleteButtonPressed() => MiniGameManager.Instance?.LevelCompleteButtonPressed();

    protected override void Begin()
    {
        IsInterstitialAdOnBackButtonEnabled = RemotesData.AdRemotes.InterstitialOnBackButtonEnabled.Value;
        IsInterstitialAdOnReloadButtonEnabled = RemotesData.AdRemotes.InterstitialOnReloadButtonEnabled.Value;
        IsInterstitialAdOnNextGameButtonEnabled = RemotesData.AdRemotes.InterstitialOnNextGameButtonEnabled.Value;
    }

    protected override void OnEnable()
    {
        fader = ApplicationManager.Instance?.Fader;
        fader?.Started += FadeStarted;
        Scenes.Loaded += SceneLoaded;
        Messenger.Subscribe<VornAppUIViewMode>(AMEvents.beforeCreateUIView, ViewOpens);
        Messenger.Subscribe<VornAppUIViewMode>(AMEvents.closeUIView, ViewClosed);
        Messenger.Subscribe<VornAppUIViewMode>(AMEvents.cancelCreateUIView, ViewClosed);
        Messenger.Subscribe<VornAppUIViewMode, bool>(AMEvents.showUIView, ViewMade);
        OnReloadSceneWithPipe.OnReloadScene += HideAllNavigationButtons;
        RateUsController.RateUsShow += HideAllNavigationButtons;
        RateUsController.RateUsWasNotShown += PlayEndGameReloadAnimation;
    }

    protected override void OnDisable()
    {
        fader?.Started -= FadeStarted;
        Scenes.Loaded -= SceneLoaded;
        Messenger.Unsubscribe<VornAppUIViewMode>(AMEvents.beforeCreateUIView, ViewOpens);
        Messenger.Unsubscribe<VornAppUIViewMode>(AMEvents.closeUIView, ViewClosed);
        Messenger.Unsubscribe<VornAppUIViewMode>(AMEvents.cancelCreateUIView, ViewClosed);
        Messenger.Unsubscribe<VornAppUIViewMode, bool>(AMEvents.showUIView, ViewMade);
        OnReloadSceneWithPipe.OnReloadScene -= HideAllNavigationButtons;
        RateUsController.RateUsShow -= HideAllNavigationButtons;
        RateUsController.RateUsWasNotShown -= PlayEndGameReloadAnimation;
    }

    protected override void OnFocus(bool focused) => isApplicationFocus = focused;

    private void FadeStarted(Scene scene) => Withdraw();
    private void ViewOpens(VornAppUIViewMode mode) => Withdraw();

    private void Withdraw()
    {
        StopAllRoutines();
        leadsOnByItself = false;
        HideAllNavigationButtons();
    }

    private void SceneLoaded(Scene scene, LoadMode mode)
    {
        if (mode == LoadMode.Additive) return;
        // A state machine may load a scene without the fader. Then the buttons of the old scene are still shown.
        Withdraw();
        ChooseSoon(scene.Name);
    }

    /// <summary>A view whose template is missing does not open, and nothing tells of its end.</summary>
    private void ViewMade(VornAppUIViewMode mode, bool exists)
    {
        if (!exists) ViewClosed(mode);
    }

    private void ViewClosed(VornAppUIViewMode mode)
    {
        if (mode != VornAppUIViewMode.ReviewView)
        {
            ForceManageNavigationButtonsOnCurrentScene();
            return;
        }
        StopAllRoutines();
        StartRoutine(ReturnFromRating());
    }

    /// <summary>
    /// When a second view has followed a first one, the choice after the first view is still waiting. It is stopped, because the buttons
    /// would otherwise slide in twice.
    /// </summary>
    private void ChooseSoon(string scene)
    {
        StopRoutine(choice);
        choice = StartRoutine(ChooseButtons(scene));
    }

    private IEnumerator ChooseButtons(string scene)
    {
        yield return Wait.Seconds(fader?.Duration ?? 0);
        while (IsViewOpen) yield return null;
        NavigationButton?[]? wanted = SceneManager.GetSceneType(scene) switch
        {
            SceneType.Start => [Find<NavigationButtonExit>(), Find<NavigationButtonSettings>()],
            SceneType.Map => [Find<NavigationButtonHome>()],
            SceneType.Game => [Find<NavigationButtonBack>(), Find<NavigationButtonReload>(), Find<NavigationButtonNextGame>()],
            _ => null,
        };
        if (wanted == null) yield break;
        HideAllNavigationButtons();
        foreach (var button in wanted) button?.Show();
    }

    private IEnumerator ReturnFromRating()
    {
        while (IsViewOpen) yield return null;
        yield return Wait.Seconds(SecondsAroundRating);
        // By now the page of the store may lie over the game. The buttons wait until the grown-up has come back from there.
        while (IsViewOpen || !isApplicationFocus) yield return null;
        ForceManageNavigationButtonsOnCurrentScene();
        yield return Wait.Seconds(SecondsAroundRating);
        PlayEndGameReloadAnimation();
    }

    private static IEnumerator OfferReload(EndGameButton reload)
    {
        // As in older builds, only this button waits until an open promo is closed.
        yield return Wait.While(() => AppState.instance.isShowCrossPromotion);
        yield return reload.MoveToEndPosition();
    }

    private IEnumerator OfferNextGame(EndGameButton next)
    {
        yield return next.MoveToEndPosition();
        yield return Wait.Seconds(SecondsBeforeNextGame);
        // When the fader covers this game, Withdraw sets leadsOnByItself to false again.
        leadsOnByItself = true;
        next.SimulateTouch();
    }

    /// <summary>
    /// Shows an ad if the button has one. If the internet for the ad is missing, opens the page that asks for internet. Returns false if
    /// this page or another scene is opening, because the button must then do nothing more.
    /// </summary>
    private bool PassesAds(bool interstitial, string button)
    {
        if (SceneManager.IsBusy) return false;
        // While SceneIsRunningNow is true, ShowBannerBehaviour shows the banner whenever the internet comes back. This must stop when the
        // child leaves the scene.
        ShowAdsGate.SceneIsRunningNow = false;
        showAdsGate?.InvokeHideBannerAd();
        if (!interstitial)
        {
            EngineConsole.Log($"Interstitial Ad is disabled on {button} button pressed");
            return true;
        }
        showAdsGate?.TryAllowShowInterstitialAd();
        return !ShowAdsGate.LacksInternet;
    }

    private T? Find<T>() where T : NavigationButton => Array.Find(navigationButtons, button => button && button is T) as T;
}
