using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>An app's own banner on the screen.</summary>
public sealed class PromoBannerCopy : Script
{
    private const float MostThickness = 10, DefaultDistance = 15, TabletShare = 0.75f, PhoneMarginInches = 0.3f;

    private PromoBannerOriginal original = null!;
    private Transform? container;

    public PromoAnimationBehaviour? AnimationController => GetComponentInChildren<PromoAnimationBehaviour>(includeInactive: true);

    public void Init(PromoBannerOriginal master)
    {
        original = master;
        AnimationController?.RefreshSettings();
    }

    public void Activate(string uaEventType, Transform? parent)
    {
        container = parent;
        if (GetComponentInChildren<OpenAppLinkButton>(includeInactive: true) is { } link)
        {
            link.uaEvent = uaEventType;
            link.referalsSource = VornAppReferalsSource.Cross;
        }
        Refresh();
    }

    /// <summary>Makes the original forget this copy. A banner's original never has more than one copy.</summary>
    public void ReleaseCopy() => original.ReleaseCopies();

    /// <summary>Fits the banner to the present size of the screen.</summary>
    public void Refresh()
    {
        if (Camera.Main is not { } camera) return;
        var depth = container ? container.Position.z : DepthBefore(camera);
        var middle = camera.Transform.Position with { z = depth };
        // The banner has no parent while it is laid out, so that its local units are world units.
        CrossUtils.SetParent(Transform, parent: null, middle, Vector3.One);
        var art = Transform.Find(CrossConstants.PromoScalingContainerObjName);
        var isMeasured = original.size is { x: > 0, y: > 0 };
        // The negative height tells the close button that the artwork was not measured.
        var box = art && isMeasured ? Fit(art, camera) : new(middle, new(0, -1, 0));
        Transform.SetParent(container);

        foreach (var backdrop in GetComponentsInChildren<AdaptToScreenSize>(includeInactive: true)) backdrop.Refresh();
        if (GetComponentInChildren<PromoBannerCloseBtn>(includeInactive: true) is not { } button) return;
        button.Refresh(box.Max.y, box.Size.y);
        ShowMarkerOpposite(button.Transform.Position, middle.x);
    }

    /// <summary>The z position of a banner when the scene has no container for views.</summary>
    internal static float DepthBefore(Camera camera) => camera.Transform.Position.z + camera.Near + DefaultDistance;

    internal static float UnitsPerInch(Camera camera) => SysUtilsProxy.dpi * 2 * camera.Size / Screen.Height;

    protected override void OnStart()
    {
        CrossManager.instance.AppStoreProxy.PreloadAppStoreViewer(original.appTag);
    }

    /// <summary>Hiding the banner has put its animation back to the first frame, which may be empty.</summary>
    protected override void OnEnable()
    {
        Screen.Refitted += Refresh;
        AnimationController?.PlayAnimationSequence();
    }

    protected override void OnDisable() => Screen.Refitted -= Refresh;

    /// <summary>
    /// The marker tells testers from which storage the banner came. In the other upper corner, it does not cover the close button.
    /// </summary>
    private void ShowMarkerOpposite(Vector3 closeButton, float middle)
    {
        if (Transform.Find(CrossBundleManager.MarkerObjName) is not { } marker) return;
        marker.Position = new(2 * middle - closeButton.x, closeButton.y, marker.Position.z);
        marker.SceneObject.SetActive(true);
    }

    /// <summary>A banner may fill the whole height of an upright view, but only a part of the height of a wide view.</summary>
    private static float HeightFor(Camera camera)
    {
        var height = 2 * camera.Size;
        if (camera.Aspect <= 1) return height;
        return CrossUtils.isTablet ? height * TabletShare : height - PhoneMarginInches * UnitsPerInch(camera);
    }

    /// <summary>
    /// Scales the artwork to the screen. Then moves it sideways to bring the link button to the middle, as far as the whole artwork
    /// stays in view. Returns the artwork's box.
    /// </summary>
    private Bounds Fit(Transform art, Camera camera)
    {
        var width = 2 * camera.HalfWidth;
        CrossUtils.SetSize(art, original.size, new(width, HeightFor(camera), MostThickness));
        var size = Vector3.Scale(original.size, art.LocalScale);
        var room = MathF.Max(0, (width - size.x) / 2);
        var fromCenterToLink = original.extraShift.x * art.LocalScale.x;
        var shift = Math.Clamp(fromCenterToLink, -room, room);
        var center = Transform.Position - new Vector3(shift, 0, 0);
        var fromRootToCenter = Vector3.Scale(original.centerShift, art.LocalScale);
        art.Position = center - fromRootToCenter;
        return new(center, size);
    }
}
