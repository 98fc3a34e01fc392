using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// The base class of buttons that open a view. <see cref="AppState.uiViewMode"/> has a bit for each kind of view, which is set while such a
/// view is open.
/// </summary>
public abstract class ViewButton : ButtonWidget
{
    private bool holdsBit;

    /// <summary>The view that this button has opened. It is null once the view is marked as closed.</summary>
    private SceneObject? openedView;

    protected static AppState State => AppState.instance;

    /// <summary>The bit of the view that this button opens.</summary>
    protected abstract VornAppUIViewMode ViewMode { get; }

    protected bool IsLocked => !widgetSettings.canExecute || State.lockWidgets;

    /// <summary>Runs when any view is closed. The argument is the bit of the closed view.</summary>
    public void OnCloseUIView(VornAppUIViewMode mode)
    {
        if (mode == ViewMode) MarkViewClosed();
    }

    protected override void DoAwake() => Messenger.Subscribe<VornAppUIViewMode>(AMEvents.closeUIView, OnCloseUIView);

    /// <summary>A view that still shows goes on counting as open when its button is gone.</summary>
    protected override void DoDestroy()
    {
        Messenger.Unsubscribe<VornAppUIViewMode>(AMEvents.closeUIView, OnCloseUIView);
        if (!holdsBit || !State) return;
        if (openedView is { IsMarked: false, ActiveInHierarchy: true } view) view.AddComponent<ViewWithoutButton>(v => v.Mode = ViewMode);
        else MarkViewClosed();
    }

    protected override bool DoBreakTouch() => IsLocked || State.isShowUIView;

    /// <summary>
    /// A view can go without an event for this button, for example when its close button names another kind of view. If the bit stayed set
    /// then, no other view could open.
    /// </summary>
    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        if (openedView is { Alive: false }) MarkViewClosed();
    }

    protected void MarkViewOpen(SceneObject? view = null)
    {
        holdsBit = true;
        openedView = view;
        State.uiViewMode |= ViewMode;
    }

    protected void MarkViewClosed()
    {
        holdsBit = false;
        openedView = null;
        State.uiViewMode &= ~ViewMode;
    }

    protected void Cancel()
    {
        MarkViewClosed();
        Messenger.Dispatch(AMEvents.cancelCreateUIView, ViewMode);
    }

    /// <summary>The button accepts no touches until the fade is over.</summary>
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
