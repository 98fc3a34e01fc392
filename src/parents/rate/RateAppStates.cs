using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.Legacy.ToolKit;

/// <summary>A step after the rating. Every path through the steps ends with <see cref="RestoreInitialState"/>.</summary>
public abstract class TerminateState(IReadOnlySettings settings, RateAppPreferences preferences) : IRateAppState
{
    protected IReadOnlySettings Settings => settings;
    protected RateAppPreferences Preferences => preferences;

    protected static IRateAppState? RateAppState
    {
        get => RateAppServiceLocator.RateApplicationLogic.State;
        set => RateAppServiceLocator.RateApplicationLogic.State = value;
    }

    /// <summary>Sets the current state before <see cref="Act"/>, because Act can enter another state, which must stay current.</summary>
    public void Enter()
    {
        RateAppState = this;
        Act();
    }

    /// <summary>The view of this step may have been lost with its scene. So a new rating starts the flow again.</summary>
    public virtual void Execute(EventArgs args) => new EvaluationState(settings, preferences).Execute(args);

    protected abstract void Act();

    protected void RestoreInitialState(Action? callback = null)
    {
        RateAppState = new EvaluationState(settings, preferences);
        callback?.Invoke();
        RateAppEngine.Close();
    }

    protected void BehindGate(Action passed) =>
        new ParentalGateState(settings, preferences, passed, closed: () => RestoreInitialState()).Enter();

    protected void GiveUp(string menu, string design)
    {
        RateAppEngine.Log.Error($"Couldn't show {menu} with design {design}");
        RestoreInitialState();
    }

    protected void OpenSupportAndRestore()
    {
        SupportEngine.OpenSupport();
        RestoreInitialState();
    }
}

/// <summary>Waits for a rating, and then enters the state for a good or a poor rating.</summary>
public sealed class EvaluationState(IReadOnlySettings settings, RateAppPreferences preferences) : IRateAppState
{
    public void Execute(EventArgs args)
    {
        if (args is not RateButtonEventArgs rating) return;
        var poor = ShouldUseSupportForStarsMenu(rating) || ShouldUseSupportForStandardMenu(rating);
        RateAppEngine.SendAnalytics(new() { RateAppMenuFailure = poor, RateAppMenuSuccess = !poor });
        if (poor) new ParentalOrContactUsMenuState(settings, preferences).Enter();
        else new ParentalOrSystemRateState(settings, preferences).Enter();
    }

    private static bool ShouldUseSupportForStarsMenu(RateButtonEventArgs rating) =>
        rating is { Stars: < RateAppSettings.MinPositiveStarsCount, Rated: null };

    private static bool ShouldUseSupportForStandardMenu(RateButtonEventArgs rating) => rating is { Stars: null, Rated: false };
}

/// <summary>Leads to support after a poor rating, if there is a support address.</summary>
public sealed class ParentalOrContactUsMenuState(IReadOnlySettings settings, RateAppPreferences preferences)
    : TerminateState(settings, preferences)
{
    protected override void Act()
    {
        if (!SupportEngine.HasAddress) RestoreInitialState();
        else if (Settings.ShouldUseContactUsMenu) new ContactUsMenuState(Settings, Preferences).Enter();
        else BehindGate(OpenSupportAndRestore);
    }
}

/// <summary>Leads to the store and then to sharing after a good rating, if there is a store.</summary>
public sealed class ParentalOrSystemRateState(IReadOnlySettings settings, RateAppPreferences preferences)
    : TerminateState(settings, preferences)
{
    protected override void Act()
    {
        if (!ReviewRequestProxy.HasStore) RestoreInitialState();
        else if (!Settings.ShouldUseParental) RateAndShare();
        else BehindGate(() =>
        {
            RateAppEngine.SendAnalytics(new() { ParentalSuccess = true });
            RateAndShare();
        });
    }

    private void RateAndShare()
    {
        new SystemRateUsState(Settings, Preferences).Enter();

        // ShareMenuState shows nothing until the grown-up has come back from the store.
        new ShareMenuState(Settings, Preferences).Enter();
    }
}

public sealed class ParentalGateState(IReadOnlySettings settings, RateAppPreferences preferences, Action success, Action closed)
    : TerminateState(settings, preferences)
{
    private bool answered;

    protected override void Act()
    {
        var gate = RateAppServiceLocator.ParentalMenu;
        var isShown = gate.Show(Settings.ParentalMenuDesign, success: _ => Answer(success), closed: _ => Answer(closed));
        // A gate that is switched off succeeds at once, but still returns false because it showed nothing.
        if (!isShown && !answered) GiveUp("ParentalGate", Settings.ParentalMenuDesign);
    }

    private void Answer(Action next)
    {
        answered = true;
        next();
    }
}

/// <summary>Sends the grown-up to the store.</summary>
public sealed class SystemRateUsState(IReadOnlySettings settings, RateAppPreferences preferences) : TerminateState(settings, preferences)
{
    protected override void Act()
    {
        // On iOS, the first requests open the system's own review dialog. Opening this dialog does not count as a rating.
        if (Device.Platform == "ios" && Preferences.SystemRateUsShowedCount < RateAppSettings.MaxSystemRateUsShows)
        {
            ReviewRequestProxy.OpenReview();
            Preferences.SystemRateUsShowedCount++;
        }
        else
        {
            ReviewRequestProxy.OpenStore();
            Preferences.MarkAsRated();
            RateAppEngine.SendAnalytics(new() { StoreOpened = true });
        }
        LocalPrefs.SetBy(ShareMenuState.ReadyToShareKey, bool.TrueString);
        LocalPrefs.Save();

        // The rating flow goes on when the window gets the focus back. If no browser opens, the window never loses the focus. Then a touch
        // on the game's own lock screen lets the flow go on.
        ShareMenuLockScreen.Load();
    }
}
