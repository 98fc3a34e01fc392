using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>The banner for apps that have no banner of their own. Its content is drawn for 2048 × 1536 and scaled to the screen.</summary>
public sealed class DefaultBannerBehaviour : Script
{
    // A wide view is compared with an area of 2048 × 1536, and an upright view with an area of 1536 × 2048.
    private const float LandscapeHeight = 1536, LandscapeAspect = 1.33f;
    private const float PortraitWidth = 1536, PortraitHeight = 2048, PortraitAspect = 0.75f;

    /// <summary>A narrow, upright phone shows only the middle of the drawing, in this width.</summary>
    private const float PhoneWidth = 920;

    public Transform containerTr = null!;
    public CloseUIView closeComp = null!;
    public AdaptToScreenSize lockScreenResizer = null!;

    /// <summary>The container's position and scale in the scene file, before it is scaled to the screen.</summary>
    private Vector3 localPos, localScale;

    public bool TestObjectLinks()
    {
        if (!closeComp) LogError("No close button component (CloseUIView) assigned! Fix this!");
        if (!lockScreenResizer) LogError("No lock screen resizer component (AdaptToScreenSize) assigned! Fix this!");
        if (!containerTr) LogError("No container object assigned! Fix this!");
        if (!Camera.Main) LogError("No Main Camera on this scene! Script needs it!");
        return closeComp && lockScreenResizer && containerTr && Camera.Main;
    }

    public void AdaptToScreenSize()
    {
        if (!TestObjectLinks()) return;
        var camera = Camera.Main!;
        var fit = Fit(height: 2 * camera.Size, camera.Aspect);
        // The container is a child of this object. A container that was drawn smaller is enlarged, for old banners.
        var scale = CrossUtils.Divide(new(fit, fit, 1), Vector3.Scale(Transform.WorldScale, localScale));
        containerTr.LocalScale = scale;
        var middle = Transform.InverseTransformPoint(camera.Transform.Position);
        containerTr.LocalPosition = new(middle.x + localPos.x * scale.x, middle.y + localPos.y * scale.y, localPos.z);
        lockScreenResizer.Refresh();
    }

    public static void LogError(params object?[] text) => ColorLogger.LogErrorMsg("CPDefaultBanner", text);

    protected override void OnStart()
    {
        if (!TestObjectLinks()) return;
        if (GetComponentInChildren<OpenAppLinkButton>(includeInactive: true) is { } link)
            CrossManager.instance.AppStoreProxy.PreloadAppStoreViewer(link.appKey);
        closeComp.UIViewMode = CrossConstants.BannerUiViewMode;
        localPos = containerTr.LocalPosition;
        localScale = containerTr.LocalScale;
        AdaptToScreenSize();
        // A banner may hide its content until the content fits the screen.
        containerTr.SceneObject.SetActive(true);
        Screen.Refitted += AdaptToScreenSize;
    }

    protected override void OnDestroy() => Screen.Refitted -= AdaptToScreenSize;

    /// <summary>
    /// Scales the content to the height of the view. On wide phones, the content is enlarged further, until it is as wide as the view. In a
    /// narrow upright view, the content is scaled to the width. Views whose aspect differs from the drawing's by less than a tenth need no
    /// correction.
    /// </summary>
    private static float Fit(float height, float aspect)
    {
        if (aspect > 1)
        {
            var stretch = aspect / LandscapeAspect;
            var isWidePhone = stretch > 1.1f && !CrossUtils.isTablet;
            var fit = height / LandscapeHeight;
            return isWidePhone ? fit * stretch : fit;
        }
        var isNarrow = aspect / PortraitAspect < 0.9f;
        if (!isNarrow) return height / PortraitHeight;
        var width = height * aspect;
        return width / (CrossUtils.isTablet ? PortraitWidth : PhoneWidth);
    }
}
