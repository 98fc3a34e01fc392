/*
 * Keeps the state in isOn and makes the objects match it: enabling applies the stored value, and
 * OnMouseDownMT passes its opposite to SetState, which shows one object and hides the other.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Every press swaps two objects.</summary>
public sealed class ButtonToggleReaction : Script
{
    public bool isOn;
    public SceneObject? objOn, objOff;

    /// <summary>Swaps their renderers only.</summary>
    public bool toggleRenderer;

    public void SetState(bool state)
    {
        isOn = state;
        Show(objOn, state);
        Show(objOff, !state);
    }

    public static void EnableRenderer(SceneObject target, bool enabled)
    {
        if (target.GetComponent<Renderer>() is { } renderer) renderer.Enabled = enabled;
    }

    protected override void OnEnable() => SetState(isOn);

    private void OnMouseDownMT() => SetState(!isOn);

    private void Show(SceneObject? target, bool visible)
    {
        // An unset object is skipped, so either field may stay empty.
        if (!target) return;
        if (!toggleRenderer) target.SetActive(visible);
        else EnableRenderer(target, visible);
    }
}
