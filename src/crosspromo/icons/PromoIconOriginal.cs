using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>The original of one app's icon in one language. All icons are scaled to the same size.</summary>
public sealed class PromoIconOriginal : PromoTemplateOriginal
{
    private const float LeastExtent = 0.01f;

    /// <summary>An icon that is pressed wobbles, and then needs a little more than its size.</summary>
    private const float RoomToWobble = 1.2f;

    private int bundleRevision;
    private Routine? unloadWait;
    private PromoBannerOriginal? knownBanner;

    static PromoIconOriginal() => Statics.OnReset(() => enableMultipleCopies = false);

    public static bool enableMultipleCopies { get; set; }

    public string appTag { get; private set; } = "";
    public VornAppUILang language { get; private set; }
    [NotCopied] public PromoIconBounds? boundsForAnalytics { get; set; }
    [NotCopied] public PromoIconBounds? boundsForAnimation { get; set; }

    /// <summary>Null until the app's own banner is ready.</summary>
    public PromoBannerOriginal? banner => FindBanner() is { IsReady: true } ready ? ready : null;

    internal static bool AnimatesByVisibility => CPAnimRemoteSettings.tieIconAnimToVisibility
        && AppSettings.instance.promo.iconAnimationControlType == IconAnimationControlType.Auto;

    protected override bool IsIcon => true;
    protected override int BundleRevision => bundleRevision;
    protected override PromoAnimationSettings AnimationSettings => CPAnimRemoteSettings.iconSettings;
    protected override bool EnableMultipleCopies => enableMultipleCopies;

    /// <summary>Only the first call has an effect.</summary>
    public void Init(string appTagValue, VornAppUILang langValue, int revision)
    {
        if (appTag != "") return;
        appTag = appTagValue;
        language = langValue;
        bundleRevision = revision;
    }

    public void AssignLoadedBanner(PromoBannerOriginal? bannerCtrlComp) => knownBanner = bannerCtrlComp;

    /// <summary>
    /// Nothing that belongs to the icon is drawn beside the icon's own place. Otherwise a downloaded picture could cover the play button.
    /// </summary>
    internal static void KeepInPlace(SceneObject icon)
    {
        var place = new DrawnPlace(icon.Transform, CrossConstants.IcoBaseSize * RoomToWobble);
        foreach (var renderer in icon.GetComponentsInChildren<Renderer>(includeInactive: true)) renderer.Place = place;
    }

    public PromoIconCopy? RequestCopy()
    {
        // A marked object is destroyed at the end of the frame.
        if (IsMarked) return null;
        MarkAsUsed();
        // Without enableMultipleCopies, RequestTemplateCopy returns the old copy again, if there is one.
        var newOrOld = RequestTemplateCopy();
        if (newOrOld.GetComponent<PromoIconCopy>() is { } old) return old;
        var copy = newOrOld.AddComponent<PromoIconCopy>();
        copy.Init(this);
        newOrOld.SetActive(true);
        return copy;
    }

    public void RemoveCopy(PromoIconCopy? copy)
    {
        // After ReleaseCopies, the icon has no copies any more, and the released copies must stay.
        if (!copy || !HasCopies) return;
        DestroyCopy(copy.SceneObject);
    }

    public void RemoveAllCopies() => DestroyAllCopies();

    /// <summary>If the icon has no copies, it is unloaded after a while, unless it is used again meanwhile.</summary>
    public void MarkAsUnused()
    {
        if (!HasCopies) unloadWait ??= StartRoutine(WaitToUnloadSinceUnused());
    }

    public void MarkAsUsed()
    {
        StopRoutine(unloadWait);
        unloadWait = null;
    }

    public void Unload()
    {
        DestroyAllCopies();
        FindBanner()?.DestroyAllCopies();
        Destroy(FindBanner()?.SceneObject);
        Destroy(SceneObject);
    }

    protected override void OnStart()
    {
        // MeasureForAnalytics and the copies of the icon need these settings.
        CPIconRemoteSettings.ParseAnalyticsKey();
        base.OnStart();
    }

    /// <summary>
    /// Puts a new root above the template. Scenes move and scale only the root, so the template can wobble when it is touched. The template
    /// itself gets no place and size of its own, and no touch areas but the one that <see cref="AddTouchComponents"/> gives it: a large or
    /// distant one could lie over the play button.
    /// </summary>
    protected override void ChangeHierarchy()
    {
        if (Transform.ChildCount == 0) return;
        var template = Transform.GetChild(0);
        var root = new SceneObject(Name).Transform;
        CrossUtils.SetParent(root, Transform, resetToParent: true);
        CrossUtils.SetParent(template, root, resetToParent: true);
        template.SceneObject.Name = CrossConstants.IcoTouchCtrlObjName;
        foreach (var area in template.SceneObject.GetComponentsInChildren<Collider>(includeInactive: true)) Destroy(area);
        KeepInPlace(root.SceneObject);
    }

    protected override void ScaleTemplateAtStart()
    {
        var container =
            TemplateRealRoot.Transform.Find($"{CrossConstants.IcoTouchCtrlObjName}/{CrossConstants.PromoScalingContainerObjName}");
        if (container?.Find(CrossConstants.IcoLeftTopAnchorObjPath) is not { } leftTop
            || container.Find(CrossConstants.IcoRightBottomAnchorObjPath) is not { } rightBottom) return;
        var span = rightBottom.Position - leftTop.Position;
        var target = CrossConstants.IcoBaseSize;
        var width = MathF.Abs(span.x);
        var height = MathF.Abs(span.y);
        if (MathF.Min(width, height) < LeastExtent) return;

        var art = CrossUtils.GetBoundsOfFilteredObjectGroup(TemplateRealRoot);
        var fit = MathF.Min(target.x / width, target.y / height);
        // The depth is only ever reduced, so flat pictures stay flat.
        var depthFit = art.Size.z > LeastExtent ? MathF.Min(target.z / art.Size.z, 1) : 1;
        var scale = new Vector3(fit, fit, depthFit);
        var worldCenter = (leftTop.Position + rightBottom.Position) / 2;
        worldCenter.z = art.center.z;
        var localCenter = Transform.InverseTransformPoint(worldCenter);
        // The bundle may have given the container a place and a scale of its own.
        container.LocalPosition = Vector3.Scale(container.LocalPosition - localCenter, scale);
        container.LocalScale = Vector3.Scale(container.LocalScale, scale);

        var scaledArt = CrossUtils.GetBoundsOfFilteredObjectGroup(TemplateRealRoot);
        MeasureForAnalytics(scaledArt, CPIconRemoteSettings.BoundsType.Visual);
        // An icon's animation stops only when the whole icon is out of view.
        boundsForAnimation = new(scaledArt, TemplateRealRoot, CPAnimRemoteSettings.visibilityProportion, toHiddenAreaProportion: 1);
        ShowMarker(container.Parent!, rightBottom.Position.x, leftTop.Position.y);
    }

    protected override void AddTouchComponents()
    {
        if (TemplateRealRoot.Transform.Find(CrossConstants.IcoTouchCtrlObjName) is not { } touch) return;
        var size = CrossConstants.IcoBaseSize with { z = 1 };
        // Without a given size, the collider would fit itself to the picture, which may lie off the centre.
        touch.SceneObject.AddComponent<BoxCollider>(box => box.Size = size);
        MeasureForAnalytics(new(touch.Position, size), CPIconRemoteSettings.BoundsType.Collider);
        // A tap on the icon opens a banner, which needs no parental gate. If there is no banner, OpenUIViewPromo switches the gate on and
        // opens the store.
        touch.SceneObject.GetOrAddComponent<OpenUIViewPromo>().widgetSettings.parentalGate = false;
    }

    /// <summary>Shows the mark whose colour tells testers from which storage the icon came.</summary>
    private static void ShowMarker(Transform parent, float x, float y)
    {
        if (parent.Find(CrossBundleManager.MarkerObjName) is not { } marker) return;
        marker.Position = new(x, y, marker.Position.z);
        marker.SceneObject.SetActive(true);
    }

    private void MeasureForAnalytics(Bounds box, CPIconRemoteSettings.BoundsType type)
    {
        var share = CPIconRemoteSettings.visibilityProportion;
        // An icon counts as visible while at least this share of it is in view.
        if (share > 0 && CPIconRemoteSettings.visibilityBoundsType == type)
            boundsForAnalytics = new(box, TemplateRealRoot, toVisibleAreaProportion: share, toHiddenAreaProportion: 1 - share);
    }

    private PromoBannerOriginal? FindBanner()
    {
        if (!knownBanner)
            knownBanner = Transform.Parent?.Find(StringUtils.GetBannerObjName(appTag, language))?.GetComponent<PromoBannerOriginal>();
        return knownBanner;
    }

    private IEnumerator WaitToUnloadSinceUnused()
    {
        yield return Wait.Seconds(CrossManager.instance.UnloadUnusedPromoDelay);
        Unload();
    }
}
