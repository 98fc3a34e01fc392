using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>A button of the shell's screens: it tells its listeners at the release, and acts when its wobble is over.</summary>
public abstract class UIButton : Script
{
    public BounceTouch BounceTouch = new() { touchBounce = { initialScale = Vector3.One } };

    public event EventHandler? OnClicked;

    /// <summary>What the button is for.</summary>
    protected abstract void OnClick();

    private void OnMouseUpAsButtonMT()
    {
        StartRoutine(BounceTouch.ClickEffect(OnClick));
        VnAudioHelper.Click();
        OnClicked.Raise(this);
    }
}
