using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Marks components that keep touches away from the objects behind them.</summary>
public interface IRayBlocker;

/// <summary>A button that a view's code can listen to and press.</summary>
public interface IViewButton : IRayBlocker
{
    Notice OnClick { get; set; }
    void Click();
}

/// <summary>A button that reacts when it is pressed. A <see cref="UIButton"/> reacts when it is released.</summary>
public abstract class PressButton : Script
{
    /// <summary>Without an initialScale, a bounce would shrink the button to nothing.</summary>
    public BounceTouch BounceTouch = new() { touchBounce = { initialScale = Vector3.One } };
    public Notice OnClick { get; set; } = new();

    /// <summary>Plays a click and bounces the button. The action runs after the bounce.</summary>
    protected void Bounce(Action action)
    {
        VnAudioHelper.Click();
        StartRoutine(BounceTouch.ClickEffect(action));
    }

    /// <summary>Does the same as <see cref="Bounce"/>, and calls the listeners at once, while the view is still open.</summary>
    protected void BounceAndTell(Action action)
    {
        // The second touch of a double tap does nothing, so the listeners must not hear of it.
        if (BounceTouch.IsAnyRunning) return;
        Bounce(action);
        OnClick.Raise();
    }

    protected abstract void OnPress();

    private void OnMouseDownMT() => OnPress();
}

public sealed class OpenViewButton : PressButton
{
    public SViewType ViewType;
    private IUIViewInstantiater instantiater = null!;

    public void Construct(IUIViewInstantiater views) => instantiater = views;

    protected override void OnPress()
    {
        if (!MenuListener.IsAnyMenuOpened) Bounce(InnerClick);
    }

    private void InnerClick()
    {
        // If the play button was pressed during the bounce, a game is already loading.
        if (StartScreenLoader.SceneLoading || MenuListener.IsAnyMenuOpened) return;
        instantiater.Open(ViewType);
        OnClick.Raise();
    }
}

/// <summary>Closes the view on top.</summary>
public sealed class CloseViewButton : PressButton, IViewButton
{
    /// <summary>
    /// When set, the button asks for a grown-up first. Set it if the button's listeners do something that cannot be undone.
    /// </summary>
    public bool ParentalGate;

    [Inject] private IViewState? state;

    public void Click() => BounceAndTell(() => state?.CloseCurrentView());

    protected override void OnPress()
    {
        if (ParentalGate) this.AskGrownUp(Click);
        else Click();
    }
}
