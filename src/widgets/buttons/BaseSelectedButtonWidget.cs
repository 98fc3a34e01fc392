using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

/// <summary>A light button: tinted while pressed, it acts when released over it. It neither wobbles nor refuses a second touch.</summary>
public class BaseSelectedButtonWidget : Script
{
    private const string ColorName = "_Color";

    /// <summary>None is the button's own.</summary>
    public Renderer? renderObject;
    public Color selectingColor = new(0.5f, 0.5f, 0.5f, 1);

    /// <summary>For materials that are set up only after the start.</summary>
    public int waitFrameBeforeInit;

    private Material? _mat;
    private Color _baseColor = Color.White;
    private bool _isLeaveMouse;

    protected virtual void DoAction() { }

    protected override void OnWake()
    {
        if (waitFrameBeforeInit < 1)
            Init();
        else
            StartRoutine(VnRoutineHelper.WaitThenCallback(waitFrameBeforeInit, Init));
    }

    // One that is hidden while pressed must not come back pressed.
    protected override void OnDisable() => SetSelectedState(false);

    private void OnMouseDownMT() => SetSelectedState(true);

    private void OnMouseExitMT() => SetSelectedState(false);

    private void OnMouseUpAsButtonMT()
    {
        if (_isLeaveMouse)
            TouchAction();
    }

    private void TouchAction()
    {
        VnAudioHelper.Click();
        DoAction();
        SetSelectedState(false);
    }

    private void Init()
    {
        if (!renderObject)
            renderObject = GetComponent<Renderer>();
        _mat = renderObject?.Material;
        if (_mat?.Has(ColorName) == true)
            _baseColor = _mat.GetColor(ColorName);
    }

    private void SetSelectedState(bool isLeaveMouse)
    {
        _isLeaveMouse = isLeaveMouse;
        if (_mat && _mat.Has(ColorName))
            _mat.SetColor(ColorName, isLeaveMouse ? selectingColor : _baseColor);
    }
}
