using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

/// <summary>A light button: tinted while pressed, it acts when released over itself. It neither wobbles nor refuses a touch.</summary>
public class BaseSelectedButtonWidget : Script
{
    /// <summary>What is tinted; null means the own renderer.</summary>
    public Renderer? renderObject;
    public Color selectingColor = new(0.5f, 0.5f, 0.5f, 1);

    /// <summary>The number of frames to wait until the material is complete.</summary>
    public int waitFrameBeforeInit;

    private Material? material;
    private Color baseColor = Color.White;
    private bool isSelected;

    /// <summary>What the button is for.</summary>
    public virtual void DoAction() { }

    public void Init()
    {
        if (!renderObject) renderObject = GetComponent<Renderer>();
        material = renderObject ? renderObject.Material : null;
        if (material && material.Has("_Color")) baseColor = material.Color;
    }

    /// <summary>The button is selected from the press until the pointer leaves it or its action is over.</summary>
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

    protected override void OnWake() => StartRoutine(VnRoutineHelper.WaitThenCallback(waitFrameBeforeInit, Init));

    private void OnMouseDownMT() => SetSelectedState(true);
    private void OnMouseExitMT() => SetSelectedState(false);

    private void OnMouseUpAsButtonMT()
    {
        if (isSelected) TouchAction();
    }
}
