using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>A switch whose knob has a place for "on" and a place for "off".</summary>
public abstract class SwitchButton : UIButton
{
    public Vector3 OffPosition, OnPosition;

    /// <summary>The knob.</summary>
    public Transform? Switcher;

    /// <summary>Visible while the switch is on.</summary>
    public List<SceneObject> OnLooks = [];

    /// <summary>Visible while the switch is off.</summary>
    public List<SceneObject> OffLooks = [];

    protected abstract bool IsOn { get; set; }

    protected override void OnWake() => Show();

    protected override void OnClick()
    {
        IsOn = !IsOn;
        Show();
    }

    private void Show()
    {
        Switcher?.LocalPosition = IsOn ? OnPosition : OffPosition;
        foreach (var look in OnLooks) look.SetActive(IsOn);
        foreach (var look in OffLooks) look.SetActive(!IsOn);
    }
}
