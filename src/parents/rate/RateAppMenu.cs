using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>The view that asks for a rating.</summary>
public interface IRateAppUI
{
    /// <summary>The rating flow needs this event to notice that the grown-up comes back from the store.</summary>
    event Action<bool>? Paused;
    event EventHandler<RateButtonEventArgs>? Closed, Rated;

    void SetDesignType(string design);
}

public sealed class RateAppMenu() : CustomizableMenu<IRateAppUI>("UI/rateUsUIView", MenuDesigns.Rate)
{
    protected override void Initialize(string design, Action<EventArgs>? success, Action<EventArgs>? closed)
    {
        // Another logic can be configured before the next pause.
        View!.Paused += paused => RateAppServiceLocator.RateApplicationLogic.ApplicationPaused(paused);
        View.Closed += (_, answer) => closed?.Invoke(answer);
        View.Rated += (_, answer) => success?.Invoke(answer);
        View.SetDesignType(design);
    }
}

/// <summary>Raises the event for a view that is already gone.</summary>
public sealed class RateMenuPauseListener : Script
{
    public event Action<bool>? Paused;

    protected override void OnPause(bool paused) => Paused.Raise(paused);
}
