namespace Kelvo.Engine;

/// <summary>Sets a value from 0 to 1 along its rectangle, from left to right or from bottom to top.</summary>
[Needs(typeof(Rectangle))]
public sealed class Slider : Component, IPointerFollower
{
    private float current;
    private bool vertical;
    private Rectangle? handle;
    private Image? fill;

    public bool Interactable { get; set; } = true;

    [Authored]
    public bool Vertical
    {
        get => vertical;
        set
        {
            vertical = value;
            Show();
        }
    }

    /// <summary>Raised after every change of <see cref="Value"/>, except while the scene is being read.</summary>
    public Notice<float> Changed { get; set; } = new();

    /// <summary>A child of this object. It is moved to the place of the value.</summary>
    [Authored]
    public Rectangle? Handle
    {
        get => handle;
        set
        {
            handle = value;
            Show();
        }
    }

    /// <summary>An image that is filled up to the place of the value.</summary>
    [Authored]
    public Image? Fill
    {
        get => fill;
        set
        {
            fill = value;
            Show();
        }
    }

    [Authored]
    public float Value
    {
        get => current;
        set
        {
            var next = Mathf.Clamp01(value);
            if (next == current) return;
            current = next;
            Show();
            if (Woken) Changed.Raise(next);
        }
    }

    void IPointerFollower.Follow(PointerPress press)
    {
        if (!Interactable || !IsActiveAndEnabled || press.Element.Canvas is not { } canvas) return;
        var area = ((Rectangle)Transform).Rect;
        if (EventSystem.LocalPoint(canvas, Transform, press.Position) is not { } p) return;
        Value = vertical ? (p.y - area.y) / area.height : (p.x - area.x) / area.width;
    }

    private void Show()
    {
        if (fill) fill.FillAmount = current;
        if (!handle) return;
        var anchor = vertical ? new Vector2(0.5f, current) : new Vector2(current, 0.5f);
        handle.AnchorMin = anchor;
        handle.AnchorMax = anchor;
    }
}
