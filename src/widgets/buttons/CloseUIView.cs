using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Closes the view that contains this button. The button that opened the view learns of the closing from an event on the bus.
/// </summary>
public class CloseUIView : ButtonWidget
{
    /// <summary>The close buttons of all shown views. The last one belongs to the view that was shown last.</summary>
    private static readonly List<CloseUIView> shown = [];

    private readonly BackKeyPress backKey = new();

    /// <summary>The view to close. If it is null when the button wakes, the button's parent is taken.</summary>
    public SceneObject? UIView;

    /// <summary>
    /// The kind of the view. The button that opens the view must have the same value, because the event about the closed view only tells
    /// the kind.
    /// </summary>
    public VornAppUIViewMode UIViewMode;
    public bool callUnloadAssets;

    /// <summary>If true, the Escape key presses the button, unless a view that was shown later has such a button too.</summary>
    public bool isHookEsc;
    public bool fading;
    public float fadingOutTime = 0.5f, fadingInTime = 0.5f;
    public Notice<CloseUIView> beforeTemplateCloseEvent = new();

    static CloseUIView() => Statics.OnReset(shown.Clear);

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

    protected override void OnEnable()
    {
        base.OnEnable();
        shown.Add(this);
    }

    protected override void OnDisable()
    {
        shown.Remove(this);
        base.OnDisable();
    }

    protected override void OnUpdate()
    {
        if (!isHookEsc) return;
        var isOnTop = shown.FindLast(button => button.isHookEsc) == this;
        if (backKey.Take(isCovered: !isOnTop || State.isShowParentalGate)) Touch();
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
        // During a fade the button may have been destroyed, and the view with it. Listeners must still be told that the view is closed.
        if (this) OnAction();
        Messenger.Dispatch(AMEvents.afterCloseUIView, UIViewMode);
    }
}
