namespace Kelvo.Engine;

/// <summary>A control that is on or off. <see cref="Check"/> is shown while it is on.</summary>
public sealed class Toggle : PressedControl
{
    private bool isOn;
    private SceneObject? check;

    public Notice<bool> Changed { get; set; } = new();

    [Authored]
    public SceneObject? Check
    {
        get => check;
        set
        {
            check = value;
            if (check) check.ActiveSelf = isOn;
        }
    }

    [Authored]
    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value) return;
            isOn = value;
            if (check) check.ActiveSelf = value;
            if (Woken) Changed.Raise(value);
        }
    }

    protected override void Click() => IsOn = !isOn;
}
