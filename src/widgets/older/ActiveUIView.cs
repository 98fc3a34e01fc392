using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Shows or hides a view that is in the scene already.</summary>
public class ActiveUIView : ViewButton
{
    public VornAppUIViewMode modeUIView;
    public SceneObject? UIView;

    /// <summary>The view is hidden when this is off.</summary>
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
        // Other buttons may have changed the bit during the fade, so it is set by what is shown.
        if (UIView && makeActive) SetBit();
        else TakeBit();
    }

    protected override bool DoBreakTouch() => IsLocked;

    protected override void DoTouch()
    {
        if (!UIView || IsLocked) return;
        if (makeActive)
        {
            SetBit();
            Messenger.Dispatch(AMEvents.beforeCreateUIView, modeUIView);
            this.PassGate(OnAction, Cancel);
            return;
        }
        TakeBit();
        Messenger.Dispatch(AMEvents.closeUIView, modeUIView);
        // When the gate refuses, the view is still open.
        this.PassGate(OnAction, () => { if (UIView && UIView.ActiveSelf) SetBit(); });
    }
}
