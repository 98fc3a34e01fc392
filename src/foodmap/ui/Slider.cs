using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>An on/off switch; its first child is the knob.</summary>
public class Slider : UIElement
{
    private const float KnobX = 40;

    protected bool isSwitchedOn;

    /// <summary>Writing it runs the switch's reaction, also when the value stays.</summary>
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

    /// <summary>Takes over a state that holds already, without the switch's reaction.</summary>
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
        Tweens.To(() => look.gradientPosition, value => look.gradientPosition = value, new Vector2(x, 0), Seconds).For(rectMesh);
    }
}
