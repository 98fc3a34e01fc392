using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>A switch that is on or off. Its first child is the knob.</summary>
public class Slider : UIElement
{
    private const float KnobX = 40;

    /// <summary>Is copied, because the copy of a switch also looks as if it were on.</summary>
    [Authored] protected bool isSwitchedOn;

    /// <summary>Setting this property always calls <see cref="OnSwitch"/>, even if the value does not change.</summary>
    [NotCopied]
    public bool IsSwitchedOn
    {
        get => isSwitchedOn;
        set
        {
            isSwitchedOn = value;
            OnSwitch(value);
        }
    }

    public void SwitchState() => IsSwitchedOn = !isSwitchedOn;

    protected override void OnTouch() => SwitchState();
    protected override void PlayTouchSound() => PlayEffect("SVET_ON");

    /// <summary>Shows a setting that is already in effect. <see cref="OnSwitch"/> is not called.</summary>
    protected void ShowState(bool on)
    {
        isSwitchedOn = on;
        PlaySwitchAnimation(on);
    }

    protected virtual void OnSwitch(bool on) => PlaySwitchAnimation(on);

    protected virtual void PlaySwitchAnimation(bool on)
    {
        var x = on ? KnobX : -KnobX;
        if (Transform.Children.FirstOrDefault() is Rectangle knob) knob.MoveAnchoredXTo(x, Seconds);
        if (GetComponent<RoundRectMesh>() is not { } rectMesh) return;
        var look = rectMesh.roundRect;
        // The gradient of the track moves along, so that its colours meet at the knob.
        Tweens.To(() => look.gradientPosition, value => look.gradientPosition = value, new Vector2(x, 0), Seconds).For(rectMesh);
    }
}
