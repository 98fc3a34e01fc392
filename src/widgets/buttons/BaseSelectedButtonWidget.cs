using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// A simple button. It is tinted while it is pressed, and acts when the pointer is released over it. Unlike a <see cref="TouchButton"/> it
/// does not wobble, and it accepts every touch.
/// </summary>
public class BaseSelectedButtonWidget : Script
{
    /// <summary>The renderer that is tinted. Null means the button's own renderer.</summary>
    public Renderer? renderObject;
    public Color selectingColor = new(0.5f, 0.5f, 0.5f, 1);

    /// <summary>The button looks up its material after this many frames, so that other code can change the material first.</summary>
    public int waitFrameBeforeInit;

    private Material? material;
    private Color baseColor = Color.White;
    private bool isSelected;

    /// <summary>Subclasses do here what the button is for.</summary>
    public virtual void DoAction() { }

    public void Init()
    {
        if (!renderObject) renderObject = GetComponent<Renderer>();
        material = renderObject ? renderObject.Material : null;
        if (material && material.Has("_Color")) baseColor = material.Color;
    }

    /// <summary>The button is selected from the press until the pointer leaves the button or <see cref="DoAction"/> is over.</summary>
    public void SetSelectedState(bool selected)
    {
        isSelected = selected;
        if (material && material.Has("_Color")) material.Color = selected ? selectingColor : baseColor;
    }

    public void TouchAction()
    {
        VnAudioHelper.Click();
        try { DoAction(); }
        finally { SetSelectedState(false); }
    }

    // Hiding the button while it waits stops the routine. The routine starts again when the button is shown.
    protected override void OnEnable()
    {
        if (!material) StartRoutine(VnRoutineHelper.WaitThenCallback(waitFrameBeforeInit, Init));
    }

    private void OnMouseDownMT() => SetSelectedState(true);
    private void OnMouseExitMT() => SetSelectedState(false);

    /// <summary>Also comes when the press is broken off, for example because the window has lost the focus.</summary>
    private void OnMouseUpMT() => SetSelectedState(false);

    private void OnMouseUpAsButtonMT()
    {
        if (isSelected) TouchAction();
    }
}
