using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>
/// A button of the shell's screens. Its release starts a short bounce and raises OnClicked. After the bounce OnClick runs.
/// </summary>
public abstract class UIButton : Script
{
    /// <summary>Without an initialScale, a bounce would shrink the button to nothing.</summary>
    public BounceTouch BounceTouch = new() { touchBounce = { initialScale = Vector3.One } };

    public event EventHandler? OnClicked;

    protected abstract void OnClick();

    /// <summary>Whether the touch that ends on the button was no click.</summary>
    protected virtual bool WasSwiped => false;

    private void OnMouseUpAsButtonMT()
    {
        if (WasSwiped) return;
        StartRoutine(BounceTouch.ClickEffect(OnClick));
        VnAudioHelper.Click();
        OnClicked.Raise(this);
    }
}
