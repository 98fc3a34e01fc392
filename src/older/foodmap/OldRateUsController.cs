using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Parents;
using static Kelvo.Legacy.ToolKit.ReviewRequestController;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Asks for a review after the second finished game and then after every fourth, until the app is rated.</summary>
public sealed class OldRateUsController : KeptInstance<OldRateUsController>
{
    public const int FirstCountToCallRateUs = 2, OtherCountToCallRateUs = 4;
    private const string CounterKey = "JollyDishOne/CountToShowNextRateUs";
    private static readonly StoredFlag rated = new("JollyDishOne/ApplicationWasRated", false);
    private static readonly StoredFlag shown = new("JollyDishOne/RateUsWasShow", false);

    [Inject(Optional = true)] private IReviewRequests? reviews;
    private bool rateUsOpened, wasLeftOpen;

    static OldRateUsController() => Statics.OnReset(() =>
    {
        RateUsWasNotShown = null;
        RateUsShow = null;
    });

    public static event Action? RateUsWasNotShown, RateUsShow;

    public static bool ApplicationWasRated { get => rated.Value; set => rated.Value = value; }
    public static bool RateUsWasShown { get => shown.Value; set => shown.Value = value; }
    public static int CounterBeforeCallRateUs { get => Settings.GetInt(CounterKey); set => Settings.SetInt(CounterKey, value); }

    protected override void OnWake()
    {
        if (Claim(destroyNow: true) && CounterBeforeCallRateUs == 0)
            CounterBeforeCallRateUs = RateUsWasShown ? OtherCountToCallRateUs : FirstCountToCallRateUs;
    }

    protected override void OnEnable() => MiniGameManager.FanfaresFinished += Count;
    protected override void OnDisable() => MiniGameManager.FanfaresFinished -= Count;

    protected override void OnPause(bool paused)
    {
        if (!ApplicationWasRated) wasLeftOpen = paused && rateUsOpened;
    }

    /// <summary>
    /// The rating view leads to the store, outside the app. So if somebody leaves the app while the view is open and then comes back, the
    /// app counts as rated. The focus returns before the pause ends.
    /// </summary>
    protected override void OnFocus(bool focused)
    {
        if (focused && rateUsOpened && wasLeftOpen) ApplicationWasRated = true;
    }

    private void Count(Scene scene)
    {
        if (SceneManager.GetSceneType(scene.Name) != SceneType.Game) return;
        if (!ApplicationWasRated) CounterBeforeCallRateUs--;
        if (ApplicationWasRated || CounterBeforeCallRateUs >= 1)
        {
            RateUsWasNotShown.Raise();
            return;
        }
        // RateUsShow is raised before it is known whether the view opens. If the view does not open, RateUsWasNotShown follows.
        RateUsShow.Raise();
        rateUsOpened = reviews?.RequestReview(Reviewed) == RequestResult.Showed;
        if (rateUsOpened) FitOpenView();
        else RateUsWasNotShown.Raise();
        // Even if the view did not open, it counts as shown. So the next attempt comes only after four more games.
        RateUsWasShown = true;
        CounterBeforeCallRateUs = OtherCountToCallRateUs;
    }

    private void Reviewed(bool success)
    {
        rateUsOpened = false;
        // The answer of the view counts more than the guess of OnFocus.
        ApplicationWasRated = success;
    }

    private void FitOpenView()
    {
        var views = AppState.instance.uiContainer?.GetRootChild() ?? [];
        if (views.Length > 0) StartRoutine(Fit(views[0]));
    }

    private static IEnumerator Fit(SceneObject view)
    {
        var container = view.Transform.Parent!.SceneObject;
        container.GetOrAddComponent<AdaptUIContainer>();
        // AdaptUIContainer moves the container at the end of a frame. The y of the container must be set after that.
        yield return new WaitFrames(2);
        if (!view) yield break;
        view.SetLocalScaleZ(0.1f);
        container.SetPositionY(0);
    }
}
