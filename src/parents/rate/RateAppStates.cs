using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.Legacy.ToolKit;

/// <summary>A step after the rating. Every road ends with <see cref="RestoreInitialState"/>.</summary>
public abstract class TerminateState(IReadOnlySettings settings, RateAppPreferences preferences) : IRateAppState
{
    protected IReadOnlySettings Settings => settings;
    protected RateAppPreferences Preferences => preferences;

    protected static IRateAppState? RateAppState
    {
        get => RateAppServiceLocator.RateApplicationLogic.State;
        set => RateAppServiceLocator.RateApplicationLogic.State = value;
    }

    /// <summary>The state is current before it acts, so a state that it hands over to stays current.</summary>
    public void Enter()
    {
        RateAppState = this;
        Act();
    }

    public virtual void Execute(EventArgs args) { }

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

/// <summary>Waits for a rating and chooses the good or the poor road.</summary>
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

/// <summary>The poor road: to support, if there is one.</summary>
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

/// <summary>The good road: to the store, if there is one, and on to sharing.</summary>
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
        // A gate that is switched off lets everybody pass at once and then says that it showed nothing.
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

        // If no browser opens, the window never gets its focus back: then a touch leads on.
        ShareMenuLockScreen.Load();
    }
}
