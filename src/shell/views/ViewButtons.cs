using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Marks what keeps touches from the things behind it.</summary>
public interface IRayBlocker;

/// <summary>A button that a view's code can listen to and press.</summary>
public interface IViewButton : IRayBlocker
{
    Notice OnClick { get; set; }
    void Click();
}

/// <summary>A button that acts on the press: click sound, wobble, then its action.</summary>
public abstract class PressButton : Script
{
    public BounceTouch BounceTouch = new() { touchBounce = { initialScale = Vector3.One } };
    public Notice OnClick { get; set; } = new();

    protected void Bounce(Action action)
    {
        VnAudioHelper.Click();
        StartRoutine(BounceTouch.ClickEffect(action));
    }

    protected abstract void OnPress();

    private void OnMouseDownMT() => OnPress();
}

public sealed class OpenViewButton : PressButton
{
    public SViewType ViewType;
    private IUIViewInstantiater? instantiater;

    public void Construct(IUIViewInstantiater views) => instantiater = views;

    protected override void OnPress()
    {
        if (!MenuListener.IsAnyMenuOpened) Bounce(InnerClick);
    }

    private void InnerClick()
    {
        // If play was pressed meanwhile, a game is already loading.
        if (StartScreenLoader.SceneLoading) return;
        instantiater.Open(ViewType);
        OnClick.Raise();
    }
}

/// <summary>Closes the view on top.</summary>
public sealed class CloseViewButton : PressButton, IViewButton
{
    /// <summary>Asks for a grown-up first, because the button's listeners do what cannot be undone.</summary>
    public bool ParentalGate;

    [Inject] private IViewState? state;

    public void Click()
    {
        Bounce(() => state?.CloseCurrentView());
        OnClick.Raise();
    }

    protected override void OnPress()
    {
        if (ParentalGate) this.AskGrownUp(Click);
        else Click();
    }
}
