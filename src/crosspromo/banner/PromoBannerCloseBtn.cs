using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>
/// Places the close button of a banner in the upper left corner, large enough for a finger. The button appears when the intro ends.
/// </summary>
public sealed class PromoBannerCloseBtn : Script
{
    private const float CentimetresPerInch = 2.54f, VeryWide = 2.1f, VeryWideMarginInches = 0.24f, LongestWait = 3;

    private const float PhoneFactor = 0.1656f;

    private bool started, hasAppeared;

    /// <summary>The animation with which the button appears.</summary>
    private Animation? Appearance => GetComponentInChildren<Animation>(includeInactive: true) is { Clip: not null } found ? found : null;

    /// <summary>
    /// On a tablet, the button measures 1.7 centimetres, and 0.11 centimetres more for every inch of the short side beyond 5 inches, but at
    /// most 2 centimetres. On a phone, the size in centimetres is short side × long side ÷ elongation × <see cref="PhoneFactor"/>, with
    /// both sides in inches. It is rounded up to whole millimetres.
    /// </summary>
    public static float GetBtnSizeInInches()
    {
        var shortSide = Math.Min(Screen.Width, Screen.Height) / SysUtilsProxy.dpi;
        if (CrossUtils.isTablet) return Math.Clamp((shortSide - 5) * 0.11f + 1.7f, 1.7f, 2) / CentimetresPerInch;
        var longSide = Math.Max(Screen.Width, Screen.Height) / SysUtilsProxy.dpi;
        var aspect = Camera.Main?.Aspect ?? 1;
        var elongation = MathF.Max(aspect, 1 / aspect);
        var centimetres = shortSide * longSide / elongation * PhoneFactor;
        return MathF.Ceiling(centimetres * 10) / 10 / CentimetresPerInch;
    }

    /// <summary>The height of the banner is negative when the banner was not measured.</summary>
    public void Refresh(float bannerTop, float bannerHeight)
    {
        if (Camera.Main is not { } camera || Transform.FindDescendant(CrossConstants.CloseWidgetObjName)?.SceneObject is not { } widget)
            return;
        var look = Transform.GetChild(0);
        Transform.LocalScale = Vector3.One;
        look.LocalScale = Vector3.One;
        var inch = PromoBannerCopy.UnitsPerInch(camera);
        // Old banners expect that the widget's own scale does not count here.
        var size = CrossUtils.GetRendSize(widget, takeScaleAway: true);
        var longSide = MathF.Max(size.x, size.y);
        var scale = inch * GetBtnSizeInInches() / longSide;
        // In an upright view, the button stands on the upper edge of the banner and may only have a part of the banner's height.
        var onBanner = camera.Aspect < 1 && bannerHeight > 0;
        var largestShare = CrossUtils.isTablet ? 0.21f : 0.25f;
        var limit = largestShare * bannerHeight;
        var isTooHigh = onBanner && size.y * scale > limit;
        // A button that is too high is shrunk until neither its height nor its width is greater than the limit. But it keeps a third of its
        // size, so that a child can hit it even on a very flat banner.
        if (isTooHigh) scale = MathF.Max(limit / longSide, scale / 3);
        Transform.LocalScale = new(scale, scale, 1);

        var box = CrossUtils.GetRendBounds(widget);
        var middle = camera.Transform.Position;
        var margin = camera.Aspect >= VeryWide ? VeryWideMarginInches * inch : 0;
        var left = middle.x - camera.HalfWidth + margin;
        // A banner as high as the view leaves no room above it.
        var riseToEdge = middle.y + camera.Size - box.Max.y;
        var rise = onBanner ? MathF.Min(bannerTop - box.Min.y, riseToEdge) : riseToEdge;
        Transform.Position += new Vector3(left - box.Min.x, rise, 0);
        // The button is hidden by a scale of 0 until its animation plays. Without an animation it is visible from the beginning.
        if (!hasAppeared && Appearance) look.LocalScale = new(0, 0, 1);
    }

    protected override void OnStart()
    {
        started = true;
        StartRoutine(Appear());
    }

    protected override void OnEnable()
    {
        // Hiding the banner has ended the routine.
        if (started && !hasAppeared) StartRoutine(Appear());
    }

    private IEnumerator Appear()
    {
        if (Appearance is not { Clip: { } clip } animation) yield break;
        var introLength = GetComponentInParents<PromoAnimationBehaviour>()?.GetIntroClipLength() ?? 0;
        // The middle of the button's clip falls on the end of the intro.
        var delay = introLength - clip.Length / 2;
        // A downloaded intro may be long, but a child must be able to close the banner soon, also when the banner slows the game down.
        if (delay > 0) yield return Wait.RealSeconds(MathF.Min(delay, LongestWait));
        hasAppeared = animation.Play();
    }
}
