using Kelvo.Engine;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>An icon in a scene. The caller that requests the icon must set PositionForAnalytics in the same frame.</summary>
public sealed partial class PromoIconCopy : Script
{
    private const string NoPosition = "PositionForAnalytics must be > 0. Please, set a correct position.";

    private PromoIconOriginal? original;
    private IconMovementType movementType = AppSettings.instance.promo.iconMovementType;
    private int positionForAnalytics;

    /// <summary>The tag is also known after the original of this icon was destroyed.</summary>
    public string appTag => original?.appTag ?? "";

    /// <summary>Null when the app has no banner of its own, and after the original of this icon was destroyed.</summary>
    public PromoBannerOriginal? banner => original ? original.banner : null;
    [NotCopied] public PromoAnimationBehaviour? animationController { get; private set; }

    /// <summary>The positions count from 1.</summary>
    public int PositionForAnalytics
    {
        get => positionForAnalytics > 0 ? positionForAnalytics : throw new InvalidOperationException(NoPosition);
        set => positionForAnalytics = value > 0 ? value : throw new InvalidOperationException(NoPosition);
    }

    /// <summary>The page of the category map that shows the icon.</summary>
    public string CategoryForAnalytics { get; set; } = "";

    public void Init(PromoIconOriginal comp)
    {
        original = comp;
        PromoIconOriginal.KeepInPlace(SceneObject);
        animationController = GetComponentInChildren<PromoAnimationBehaviour>(includeInactive: true);
        animationController?.RefreshSettings();
    }

    public void SetParent(Transform? parentTr, bool resetToParent) => CrossUtils.SetParent(Transform, parentTr, resetToParent);

    public void SetParent(Transform? parentTr, Vector3 localPosition, Vector3 localScale) =>
        CrossUtils.SetParent(Transform, parentTr, localPosition, localScale);

    public void SetPosition(Vector3 targetPosition, bool positionIsLocal) =>
        CrossUtils.SetPosition(Transform, targetPosition, positionIsLocal);
    public void SetScale(Vector3 targetScale, bool scaleIsLocal) => CrossUtils.SetScale(Transform, targetScale, scaleIsLocal);
    public void SetSize(Vector3 targetSize) => CrossUtils.SetSize(Transform, CrossConstants.IcoBaseSize, targetSize);

    /// <summary>A static icon always counts as visible. A dynamic icon is tested in every frame.</summary>
    public void SetMovementType(IconMovementType newType) => movementType = newType;

    public void DestroyThisCopy()
    {
        if (original) original.RemoveCopy(this);
        else Destroy(SceneObject);
    }

    public void SendAnalytics(string action)
    {
        if (positionForAnalytics < 1)
        {
            EngineConsole.Error(NoPosition, this);
            return;
        }
        Dictionary<string, object?> data = new()
        {
            ["action"] = action,
            ["tag"] = appTag,
            ["position"] = positionForAnalytics,
            ["category"] = CategoryForAnalytics,
        };
        CPAnalytics.Send(CPAnalytics.iconEvent, data, CrossManager.LogSettings.analytics);
    }

    public void SendVisibilityAnalytics()
    {
        if (CPIconRemoteSettings.enableVisibilityAnalytics) SendAnalytics("visible");
    }

    protected override void OnStart()
    {
        CrossManager.instance.AppStoreProxy.PreloadAppStoreViewer(appTag);
        if (CPIconRemoteSettings.enableShowAnalytics) SendAnalytics("show");
        if (original?.boundsForAnalytics is { } seen) BeginAnalytics(seen);
        if (PromoIconOriginal.AnimatesByVisibility && original?.boundsForAnimation is { } animated)
            boundsForAnimation = CopyBounds(animated);
    }
}
