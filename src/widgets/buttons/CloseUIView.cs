using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Closes the view that it lies in, and announces that to the button that opened the view.</summary>
public class CloseUIView : ButtonWidget
{
    /// <summary>Null means the button's parent.</summary>
    public SceneObject? UIView;

    /// <summary>It must be the same as that of the button that opens the view, which knows its view by it.</summary>
    public VornAppUIViewMode UIViewMode;
    public bool callUnloadAssets;

    /// <summary>The Escape key presses the button.</summary>
    public bool isHookEsc;
    public bool fading;
    public float fadingOutTime = 0.5f, fadingInTime = 0.5f;
    public Notice<CloseUIView> beforeTemplateCloseEvent = new();

    private static AppState State => AppState.instance;

    public virtual void OnAction()
    {
        if (UIView) Destroy(UIView);
        UIView = null;
    }

    protected override void DoAwake()
    {
        if (!UIView) UIView = Transform.Parent?.SceneObject;
    }

    protected override void OnUpdate()
    {
        if (!isHookEsc || !Input.KeyReleased(Keys.Escape) || State.isShowParentalGate) return;
        Input.Swallow();
        Touch();
    }

    protected override bool DoBreakTouch()
    {
        if (!base.DoBreakTouch()) return false;
        Messenger.Dispatch(AMEvents.breakCloseUIView, UIViewMode);
        return true;
    }

    protected override void DoTouch()
    {
        base.DoTouch();
        if (!UIView) return;
        beforeTemplateCloseEvent.Raise(this);
        Messenger.Dispatch(AMEvents.closeUIView, UIViewMode);
        if (fading) CloseBehindFade();
        else Close();
    }

    protected override void DoDestroy()
    {
        // The page behind the view may scroll again.
        if (State) State.breakScroll = false;
        if (callUnloadAssets) Assets.UnloadUnused();
    }

    private void CloseBehindFade()
    {
        var wasLocked = State.lockWidgets;
        widgetSettings.canExecute = false;
        State.lockWidgets = true;
        FadedSwitch.Run(fadingOutTime, fadingInTime, () =>
        {
            widgetSettings.canExecute = true;
            // A lock that was already set belongs to other code and stays.
            if (!wasLocked) State.lockWidgets = false;
            Close();
        });
    }

    private void Close()
    {
        // The button may be gone after a fade. Listeners hear of the closed view all the same.
        if (this) OnAction();
        Messenger.Dispatch(AMEvents.afterCloseUIView, UIViewMode);
    }
}

/// <summary>The view stays for some real seconds, so that something can play out in it.</summary>
public sealed class CloseUIViewWithDelay : CloseUIView
{
    public float delay = 0.5f;

    public override void OnAction()
    {
        widgetSettings.canExecute = false;
        StartRoutine(CloseLater());
    }

    private IEnumerator CloseLater()
    {
        try { yield return Wait.RealSeconds(delay); }
        // Hiding the view ends the routine early. The button must then work again, so that the view can still be closed later.
        finally { widgetSettings.canExecute = true; }
        base.OnAction();
    }
}
