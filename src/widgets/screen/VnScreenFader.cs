using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>The cover of the view buttons: over everything, also over the interface. A new fade takes the place of a running one.</summary>
[Needs(typeof(ScreenImage))]
public sealed class VnScreenFader : Script
{
    private FadingParams _fading = new();
    private ScreenImage _guiTexture = null!;
    private bool _suspend = true, _start, holdsBit;
    private double _startTime;

    /// <summary>The colour hides the screen, or soon will.</summary>
    public bool IsCovering => _guiTexture.Enabled && _fading.mode == VornAppFadingMode.OutContinued;

    private bool FadesOut => _fading.mode is VornAppFadingMode.Out or VornAppFadingMode.OutContinued;

    public void Fading(FadingParams fadingParam)
    {
        _fading = fadingParam.ShallowCopy();
        FillScreen();
        Show(0);
        _guiTexture.Enabled = true;
        HoldBit(_fading.isAutoSetUIViewMode);
        (_start, _suspend) = (true, false);
    }

    protected override void OnWake()
    {
        _guiTexture = GetComponent<ScreenImage>()!;
        (_guiTexture.Color, _guiTexture.Enabled) = (default, false);
        Screen.Resized += FillScreen;
    }

    protected override void OnUpdate()
    {
        if (_suspend) return;
        if (_start) (_start, _startTime) = (false, Time.Now);
        var past = (float)(Time.Now - _startTime);
        if (past <= _fading.duration)
        {
            Show(_fading.duration > 0 ? past / _fading.duration : 1);
            return;
        }
        Show(1);
        _suspend = true;
        HoldBit(false);
        if (_fading.mode is VornAppFadingMode.In or VornAppFadingMode.Out) _guiTexture.Enabled = false;
    }

    /// <summary>A scene that goes in the middle of a fade leaves no bit behind.</summary>
    protected override void OnDestroy()
    {
        Screen.Resized -= FillScreen;
        HoldBit(false);
    }

    private void FillScreen() => _guiTexture.PixelInset = new(0, 0, Screen.Width, Screen.Height);

    private void Show(float share) => _guiTexture.Color = _fading.color.WithAlpha(_fading.color.a * (FadesOut ? share : 1 - share));

    /// <summary>Who set the bit takes it back.</summary>
    private void HoldBit(bool hold)
    {
        if (holdsBit == hold || !AppState.instance) return;
        holdsBit = hold;
        if (hold) AppState.instance.uiViewMode |= VornAppUIViewMode.FadingView;
        else AppState.instance.uiViewMode &= ~VornAppUIViewMode.FadingView;
    }
}
