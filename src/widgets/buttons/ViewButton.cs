using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>What the buttons share that bring up a view: its bit among the open views, and the fade around the switch.</summary>
public abstract class ViewButton : ButtonWidget
{
    private bool holdsBit;

    protected static AppState State => AppState.instance;

    /// <summary>The bit of the view that this button brings up.</summary>
    protected abstract VornAppUIViewMode ViewMode { get; }

    protected bool IsLocked => !widgetSettings.canExecute || State.lockWidgets;

    /// <summary>Code that closes a view announces it with the view's bit.</summary>
    public void OnCloseUIView(VornAppUIViewMode mode)
    {
        if (mode == ViewMode) TakeBit();
    }

    protected override void DoAwake() => Messenger.Subscribe<VornAppUIViewMode>(AMEvents.closeUIView, OnCloseUIView);

    /// <summary>
    /// The view is destroyed with the button's scene; a bit left set would keep all views of the next scene from opening.
    /// </summary>
    protected override void DoDestroy()
    {
        Messenger.Unsubscribe<VornAppUIViewMode>(AMEvents.closeUIView, OnCloseUIView);
        if (holdsBit && State) TakeBit();
    }

    protected override bool DoBreakTouch() => IsLocked || State.isShowUIView;

    protected void SetBit()
    {
        holdsBit = true;
        State.uiViewMode |= ViewMode;
    }

    protected void TakeBit()
    {
        holdsBit = false;
        State.uiViewMode &= ~ViewMode;
    }

    protected void Cancel()
    {
        TakeBit();
        Messenger.Dispatch(AMEvents.cancelCreateUIView, ViewMode);
    }

    /// <summary>The button rests until the screen is clear again.</summary>
    protected void SwitchBehindFade(float fadingOutTime, float fadingInTime, Action act)
    {
        widgetSettings.canExecute = false;
        FadedSwitch.Run(fadingOutTime, fadingInTime, ActIfAlive, Release);

        void ActIfAlive()
        {
            if (this) act();
        }

        void Release() => widgetSettings.canExecute = true;
    }
}
