using System.Collections;
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.App;

/// <summary>Starts the app's services, spread over several frames.</summary>
public sealed partial class AppState
{
    /// <summary>After the last service has started, so many frames pass before the start-up counts as complete.</summary>
    private const int FramesToSettle = 5;

    static AppState() => Statics.OnReset(() =>
    {
        CrossPromoInitialization = null;
        AppsIdentifiersContollerInitialization = null;
        AppsCountriesControllerInitialization = null;
        OnInited = null;
        CreateParentalGate = null;
    });

    /// <summary>The game sets this before the start-up. Without a gate, every request that needs one is refused.</summary>
    public static Func<IParentalGateService>? CreateParentalGate { get; set; }

    /// <summary><see cref="ResetState"/> raises this event. Classes subscribe once, for the life of the process.</summary>
    internal static event Action? StateReset;

    public static event Action? CrossPromoInitialization;
    public static event Action? AppsIdentifiersContollerInitialization;
    public static event Action? AppsCountriesControllerInitialization;

    /// <summary>Nothing raises this event, because there are no push notifications.</summary>
    public static event Action? PushNotificationsInitialization { add { } remove { } }

    /// <summary>Raised when the start-up is complete.</summary>
    public static event Action? OnInited;

    /// <summary>Makes the pointer layer exist and allows several fingers one frame later.</summary>
    public void InitInputMT()
    {
        InputMT.Run();
        StartRoutine(VnRoutineHelper.WaitThenCallback(frames: 1, () => Input.MultiTouch = true));
    }

    /// <summary>Goes back to the state after the start.</summary>
    public void ResetState()
    {
        loadingSceneIndex = appSettings.scene.mainIndex;
        lockWidgets = false;
        breakScroll = false;
        openViews = 0;
        StateReset.Raise();
        ResetAspect();
        InitInputMT();
    }

    protected override void OnStart() => StartRoutine(StartUp());

    private IEnumerator StartUp()
    {
        Step(IdentificationManager.Run);
        Step(() => parentalGateSvc = CreateParentalGate?.Invoke());
        if (AppsIdentifiersContoller.RunsAtStartUp) Step(() => AppsIdentifiersContoller.Run());
        // This event is raised even if the controller does not run.
        AppsIdentifiersContollerInitialization.Raise();
        Step(() => VnkSomeAnalytics.Run());
        Step(CountryAnalyzer.Initialize);
        AppsCountriesControllerInitialization.Raise();
        yield return null;

        Step(() => AndroidInstallReferrerService.instance.Init());
        Step(Client.Init);
        Step(AudioLoader.Init);
        // Only one finger counts until the pointer layer exists.
        Input.MultiTouch = false;
        yield return null;

        Step(InitInputMT);
        yield return Wait.Frames(FramesToSettle);

        CrossPromoInitialization.Raise();
        OnInited.Raise();
    }

    // Raise logs an exception of the step, so that the next steps still run.
    private static void Step(Action step) => step.Raise();
}
