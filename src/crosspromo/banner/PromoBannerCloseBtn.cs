using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>Gives the close button a finger's size in the upper left corner, and lets it grow in as the banner's intro ends.</summary>
public sealed class PromoBannerCloseBtn : Script
{
    private const float CentimetresPerInch = 2.54f, VeryWide = 2.1f, VeryWideMarginInches = 0.24f, LongestWait = 3;

    private bool hasAppeared;

    /// <summary>
    /// It is 1.7 to 2 centimetres on a tablet. On a phone it grows with the screen's area, less so on a long screen, and is rounded up to
    /// millimetres.
    /// </summary>
    public static float GetBtnSizeInInches()
    {
        var shortSide = Math.Min(Screen.Width, Screen.Height) / SysUtilsProxy.dpi;
        if (CrossUtils.isTablet) return Math.Clamp((shortSide - 5) * 0.11f + 1.7f, 1.7f, 2) / CentimetresPerInch;
        var longSide = Math.Max(Screen.Width, Screen.Height) / SysUtilsProxy.dpi;
        var aspect = Camera.Main?.Aspect ?? 1;
        var elongation = MathF.Max(aspect, 1 / aspect);
        var centimetres = shortSide * longSide / elongation * 0.1656f;
        return MathF.Ceiling(centimetres * 10) / 10 / CentimetresPerInch;
    }

    /// <summary>It takes the top and the height of the banner's box; the height is negative when that was not measured.</summary>
    public void Refresh(float bannerTop, float bannerHeight)
    {
        if (Camera.Main is not { } camera || Transform.FindDescendant(CrossConstants.CloseWidgetObjName)?.SceneObject is not { } widget)
            return;
        var look = Transform.GetChild(0);
        Transform.LocalScale = Vector3.One;
        look.LocalScale = Vector3.One;
        var inch = PromoBannerCopy.UnitsPerInch(camera);
        var size = CrossUtils.GetRendSize(widget, takeScaleAway: true);
        var longSide = MathF.Max(size.x, size.y);
        var scale = inch * GetBtnSizeInInches() / longSide;
        // In an upright view the button stands on the banner, and must not be large beside it.
        var onBanner = camera.Aspect < 1 && bannerHeight > 0;
        var limit = (CrossUtils.isTablet ? 0.21f : 0.25f) * bannerHeight;
        if (onBanner && size.y * scale > limit) scale = limit / longSide;
        Transform.LocalScale = new(scale, scale, 1);

        var box = CrossUtils.GetRendBounds(widget);
        var middle = camera.Transform.Position;
        var margin = camera.Aspect >= VeryWide ? VeryWideMarginInches * inch : 0;
        var left = middle.x - camera.HalfWidth + margin;
        var rise = onBanner ? bannerTop - box.Min.y : middle.y + camera.Size - box.Max.y;
        Transform.Position += new Vector3(left - box.Min.x, rise, 0);
        // Until its animation plays, the button has neither width nor height.
        if (!hasAppeared) look.LocalScale = new(0, 0, 1);
    }

    protected override void OnStart() => StartRoutine(Appear());

    private IEnumerator Appear()
    {
        if (GetComponentInChildren<Animation>() is not { Clip: { } clip } animation) yield break;
        var delay = GetComponentInParents<PromoAnimationBehaviour>()?.GetIntroClipLength() - clip.Length / 2;
        // However long a downloaded intro is, the way out must not keep a child waiting.
        if (delay > 0) yield return Wait.Seconds(MathF.Min(delay.Value, LongestWait));
        hasAppeared = animation.Play();
    }
}
