using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Shows or hides a view that already exists in the scene.</summary>
public class ActiveUIView : ViewButton
{
    public VornAppUIViewMode modeUIView;
    public SceneObject? UIView;

    /// <summary>If true, the button shows the view. If false, it hides the view.</summary>
    public bool makeActive = true;
    public bool fading;
    public float fadingOutTime = 0.5f, fadingInTime = 0.5f;

    protected override VornAppUIViewMode ViewMode => modeUIView;

    public void OnAction()
    {
        if (fading) SwitchBehindFade(fadingOutTime, fadingInTime, DoAction);
        else DoAction();
    }

    public void DoAction()
    {
        if (UIView) UIView.SetActive(makeActive);
        // DoTouch has already marked the view as open or closed. Other buttons may have changed the mark during the fade.
        if (UIView && makeActive) MarkViewOpen(UIView);
        else MarkViewClosed();
    }

    protected override bool DoBreakTouch() => IsLocked;

    protected override void DoTouch()
    {
        if (!UIView || IsLocked) return;
        if (makeActive)
        {
            MarkViewOpen(UIView);
            Messenger.Dispatch(AMEvents.beforeCreateUIView, modeUIView);
            this.PassGate(OnAction, Cancel);
            return;
        }
        // The event means that closing begins, so it comes before the parental gate. If the gate refuses, KeepOpen marks the
        // view as open again.
        MarkViewClosed();
        Messenger.Dispatch(AMEvents.closeUIView, modeUIView);
        this.PassGate(OnAction, KeepOpen);
    }

    /// <summary>
    /// DoTouch has marked the view as closed. If the parental gate refuses, the view stays open and is marked as open again.
    /// </summary>
    private void KeepOpen()
    {
        if (UIView && UIView.ActiveSelf) MarkViewOpen(UIView);
    }
}
