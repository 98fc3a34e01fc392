using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>A switch with a knob that slides.</summary>
public abstract class SwitchButton : UIButton
{
    private const float SlideSeconds = 0.12f;

    public Vector3 OffPosition, OnPosition;

    /// <summary>The knob.</summary>
    public Transform? Switcher;

    /// <summary>Visible while the switch is on.</summary>
    public List<SceneObject> OnLooks = [];

    /// <summary>Visible while the switch is off.</summary>
    public List<SceneObject> OffLooks = [];

    protected abstract bool IsOn { get; set; }

    private Vector3 Place => IsOn ? OnPosition : OffPosition;

    protected override void OnWake()
    {
        if (Switcher) Switcher.LocalPosition = Place;
        ShowLooks();
    }

    protected override void OnClick()
    {
        IsOn = !IsOn;
        Switcher?.MoveLocalTo(Place, SlideSeconds);
        ShowLooks();
    }

    private void ShowLooks()
    {
        foreach (var look in OnLooks) look.SetActive(IsOn);
        foreach (var look in OffLooks) look.SetActive(!IsOn);
    }
}
