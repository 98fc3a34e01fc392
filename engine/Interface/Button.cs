namespace Kelvo.Engine;

/// <summary>
/// The base of controls that are clicked. They can be switched off, and are tinted while the pointer holds them.
/// <see cref="EventSystem"/> calls their OnPressed, OnReleased and OnClicked by name.
/// </summary>
public abstract class PressedControl : Component
{
    /// <summary>The colours of the target before and after it was tinted; null while nothing is pressed.</summary>
    private (Color rest, Color tinted)? tint;

    public bool Interactable { get; set; } = true;

    /// <summary>The colour of <see cref="Target"/> is multiplied by this while the pointer holds the control.</summary>
    public Color PressedTint { get; set; } = new(0.85f, 0.85f, 0.85f);

    /// <summary>The element that is tinted; null means the element on the same object.</summary>
    public Graphic? Target { get; set; }

    private Graphic? TintedElement => Target ? Target : GetComponent<Graphic>();

    protected virtual void OnPressed(PointerPress press)
    {
        if (!Interactable || !IsActiveAndEnabled) return;
        if (tint != null || TintedElement is not { } element) return;
        var rest = element.Color;
        element.Color = rest * PressedTint;
        tint = (rest, element.Color);
    }

    protected virtual void OnReleased(PointerPress press) => TakeTintAway();

    private void TakeTintAway()
    {
        if (tint is var (rest, tinted) && TintedElement is { } element) element.Color = element.Color.Undo(tinted, rest);
        tint = null;
    }

    private void OnClicked(PointerPress press)
    {
        if (Interactable && IsActiveAndEnabled) Click();
    }

    protected abstract void Click();

    protected override void OnDisable() => TakeTintAway();
}

public class Button : PressedControl
{
    public Notice Clicked { get; set; } = new();
    protected override void Click() => Clicked.Raise();
}
