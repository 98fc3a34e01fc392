using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Covers the whole screen with a colour, or uncovers it. A new fade replaces a running fade.</summary>
[Needs(typeof(ScreenImage))]
public sealed class VnScreenFader : Script
{
    private FadingParams fading = new();
    private ScreenImage guiTexture = null!;
    private bool isIdle = true, isNew, marksFading;
    private double startTime;

    /// <summary>
    /// True from the start of a fade of the mode OutContinued until the next fade. The other modes leave no cover on the screen.
    /// </summary>
    public bool IsCovering => guiTexture.Enabled && fading.mode == VornAppFadingMode.OutContinued;

    private bool FadesOut => fading.mode is VornAppFadingMode.Out or VornAppFadingMode.OutContinued;

    public void Fading(FadingParams fadingParam)
    {
        fading = fadingParam.ShallowCopy();
        FillScreen();
        Show(0);
        guiTexture.Enabled = true;
        MarkFading(fading.isAutoSetUIViewMode);
        isNew = true;
        isIdle = false;
    }

    protected override void OnWake()
    {
        guiTexture = GetComponent<ScreenImage>()!;
        guiTexture.Color = default;
        guiTexture.Enabled = false;
        Screen.Resized += FillScreen;
    }

    protected override void OnUpdate()
    {
        if (isIdle) return;
        // The time counts from the first update, and not from the call of Fading. A slow frame between the two would shorten the fade.
        if (isNew)
        {
            isNew = false;
            startTime = Time.Now;
        }
        var past = (float)(Time.Now - startTime);
        if (past <= fading.duration)
        {
            Show(fading.duration > 0 ? past / fading.duration : 1);
            return;
        }
        Show(1);
        isIdle = true;
        // OutContinued keeps the screen covered until the next fade. InContinued also leaves the image on, but it is transparent now.
        if (fading.mode is VornAppFadingMode.In or VornAppFadingMode.Out) guiTexture.Enabled = false;
        // This comes last, because a listener of the event bus may start the next fade at once.
        MarkFading(false);
    }

    /// <summary>A scene that is unloaded in the middle of a fade must not leave the app's state marked as fading.</summary>
    protected override void OnDestroy()
    {
        Screen.Resized -= FillScreen;
        MarkFading(false);
    }

    private void FillScreen() => guiTexture.PixelInset = new(0, 0, Screen.Width, Screen.Height);

    private void Show(float share) => guiTexture.Color = fading.color.WithAlpha(fading.color.a * (FadesOut ? share : 1 - share));

    /// <summary>Sets or clears the bit FadingView in the app's state. A fader that has not set the bit does not clear it.</summary>
    private void MarkFading(bool isFading)
    {
        if (!AppState.instance) return;
        var hasSetBit = marksFading;
        marksFading = isFading;
        // Other code may have cleared the bit in the middle of a fade, so the next fade always sets it.
        if (isFading) AppState.instance.uiViewMode |= VornAppUIViewMode.FadingView;
        else if (hasSetBit) AppState.instance.uiViewMode &= ~VornAppUIViewMode.FadingView;
    }
}
