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

/// <summary>Gives each scene its buttons at the top edge, carries out their presses, and leads on when a game is over.</summary>
public sealed class NavigationButtonsManager : KeptModule<NavigationButtonsManager>
{
    private const float SecondsBeforeNextGame = 3, SecondsAroundRating = 1;

    public NavigationButton[] navigationButtons = [];

    [Inject] private IHomeButtonReaction? homeButtonReaction;
    private ShowAdsGate? showAdsGate;
    private IFader? fader;
    private bool isApplicationFocus = true, leadsOnByItself;

    static NavigationButtonsManager() => Statics.OnReset(() => HomeButtonPressed = null);

    public static event Action? HomeButtonPressed;

    public static bool IsInterstitialAdOnBackButtonEnabled { get; private set; }
    public static bool IsInterstitialAdOnReloadButtonEnabled { get; private set; }
    public static bool IsInterstitialAdOnNextGameButtonEnabled { get; private set; }

    private static bool IsViewOpen => AppState.instance.uiViewMode != 0;

    public void Construct(ShowAdsGate gate) => showAdsGate = gate;

    public void HideAllNavigationButtons()
    {
        navigationButtons = Array.FindAll(navigationButtons, button => button);
        foreach (var button in navigationButtons) button.Hide();
    }

    public void ForceManageNavigationButtonsOnCurrentScene() => StartRoutine(ChooseButtons(SceneManager.CurrentName));

    /// <summary>Reload and next grow into the middle of the screen, and soon next presses itself.</summary>
    public void PlayEndGameReloadAnimation()
    {
        if (SceneManager.CurrentType != SceneType.Game) return;
        if (Find<NavigationButtonReload>() is { } reload) StartRoutine(OfferReload(reload));
        if (Find<NavigationButtonNextGame>() is { } next) StartRoutine(OfferNextGame(next));
    }

    public void OnBackButtonPressed()
    {
        if (!PassesAds(IsInterstitialAdOnBackButtonEnabled, "Back")) return;
        if (SceneManager.CurrentType != SceneType.Game) return;
        EscapeReport.SendAll(SceneManager.CurrentName, ButtonEscape.back);
        OnMapButtonPressed();
    }

    public void OnReloadButtonPressed()
    {
        if (!PassesAds(IsInterstitialAdOnReloadButtonEnabled, "Reload")) return;
        EscapeReport.SendAll(SceneManager.CurrentName, ButtonEscape.restart);
        SceneManager.Instance?.LoadScene(SceneManager.CurrentName, 0);
    }

    public void OnNextGameButtonPressed()
    {
        if (!PassesAds(IsInterstitialAdOnNextGameButtonEnabled, "Next Game")) return;
        var game = SceneManager.CurrentName;
        EscapeReport.SendNext(game);
        ZX_AnalyticsController.IfRunning?.Notify(ZX_AnalyticsController.ActionTypes.MiniGamePlayNext, null);
        var next = Search.First<IGameRoute>()?.NextAfter(game) ?? GameRangeCollections.Instance?.NextAfter(game) ?? CurrentMapName.Get();
        if (leadsOnByItself) SceneManager.Instance?.LeadOn(next);
        else SceneManager.Instance?.LoadScene(next, 0);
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
        // The settings do not open over the view of a promo.
        if (AppState.instance.uiViewMode == VornAppUIViewMode.CrossPromotionView) return;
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
        // A graph may load a scene without the fader, and then the old buttons are still there.
        Withdraw();
        StartRoutine(ChooseButtons(scene.Name));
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
        while (IsViewOpen || !isApplicationFocus) yield return null;
        ForceManageNavigationButtonsOnCurrentScene();
        yield return Wait.Seconds(SecondsAroundRating);
        PlayEndGameReloadAnimation();
    }

    private static IEnumerator OfferReload(EndGameButton reload)
    {
        // A promo may open in this very frame.
        yield return null;
        while (AppState.instance.isShowCrossPromotion) yield return null;
        yield return reload.MoveToEndPosition();
    }

    private IEnumerator OfferNextGame(EndGameButton next)
    {
        yield return next.MoveToEndPosition();
        yield return Wait.Seconds(SecondsBeforeNextGame);
        leadsOnByItself = true;
        next.SimulateTouch();
    }

    /// <summary>False when the press must load nothing: a scene is already on its way, or the gate has found no internet.</summary>
    private bool PassesAds(bool interstitial, string button)
    {
        if (SceneManager.IsBusy) return false;
        ShowAdsGate.SceneIsRunningNow = false;
        showAdsGate?.InvokeHideBannerAd();
        if (interstitial) showAdsGate?.TryAllowShowInterstitialAd();
        else EngineConsole.Log($"Interstitial Ad is disabled on {button} button pressed");
        return !interstitial || !ShowAdsGate.LacksInternet;
    }

    private T? Find<T>() where T : NavigationButton => Array.Find(navigationButtons, button => button && button is T) as T;
}
