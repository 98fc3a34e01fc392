using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>The view that asks for a rating.</summary>
public interface IRateAppUI
{
    /// <summary>
    /// Tells the rating flow when the grown-up comes back from the store. The view has closed by then, so a
    /// <see cref="RateMenuPauseListener"/> calls the subscribers.
    /// </summary>
    event Action<bool>? Paused;
    event EventHandler<RateButtonEventArgs>? Closed, Rated;

    void SetDesignType(string design);
}

public sealed class RateAppMenu() : CustomizableMenu<IRateAppUI>("UI/rateUsUIView", MenuDesigns.Rate)
{
    protected override void Initialize(string design, Action<EventArgs>? success, Action<EventArgs>? closed)
    {
        // The logic is looked up at each pause, because the logic can change.
        View!.Paused += paused => RateAppServiceLocator.RateApplicationLogic.ApplicationPaused(paused);
        View.Closed += (_, answer) => closed?.Invoke(answer);
        View.Rated += (_, answer) => success?.Invoke(answer);
        View.SetDesignType(design);
    }
}

/// <summary>Calls the subscribers of <see cref="IRateAppUI.Paused"/>, even after the rating view has closed.</summary>
public sealed class RateMenuPauseListener : Script
{
    public event Action<bool>? Paused;

    /// <summary>Makes a new listener, which stays until the next rating view opens.</summary>
    public static void Replace(Action<bool>? subscribers)
    {
        Destroy(Search.First<RateMenuPauseListener>()?.SceneObject);
        var listener = new SceneObject(nameof(RateMenuPauseListener)).AddComponent<RateMenuPauseListener>();
        listener.Paused += subscribers;
    }

    protected override void OnPause(bool paused) => Paused.Raise(paused);
}
