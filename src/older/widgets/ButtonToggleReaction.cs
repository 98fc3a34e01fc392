using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Shows one of two objects, and hides the other. Each press changes which object is shown.</summary>
public sealed class ButtonToggleReaction : Script
{
    public bool isOn;
    public SceneObject? objOn, objOff;

    /// <summary>If true, an object is hidden by switching off its renderer, and stays active.</summary>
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
        if (!target) return;
        if (toggleRenderer) EnableRenderer(target, visible);
        else target.SetActive(visible);
    }
}
