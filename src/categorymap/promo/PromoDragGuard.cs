using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.CrossPromo;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Locks all promo icons while the finger drags this promo icon, so that lifting the finger opens none of them.</summary>
/// <param name="distance">An icon that has moved further than this is being dragged.</param>
public abstract class PromoDragGuard(float distance) : Script
{
    private Vector3? startPosition;
    private bool holdsLock;

    protected void Watch() => startPosition = Transform.Position;

    protected void Unlock()
    {
        if (holdsLock) OpenUIViewPromo.lockPromoTouches = false;
        startPosition = null;
        holdsLock = false;
    }

    protected override void OnLateUpdate()
    {
        if (startPosition is not { } start || Vector3.Distance(start, Transform.Position) <= distance) return;
        OpenUIViewPromo.lockPromoTouches = true;
        holdsLock = true;
    }

    protected override void OnDisable() => Unlock();
}

/// <summary>
/// Locks the promo icons of a page during a drag. A tap on the promo icon of the same object plays a voice and is reported.
/// </summary>
public sealed class Map_CrossScrollConnection() : PromoDragGuard(distance: 1)
{
    private OpenUIViewPromo? promoIcon;
    private SceneObject? crossPromoVoiceInstance;

    protected override void OnStart()
    {
        promoIcon = GetComponent<OpenUIViewPromo>();
        promoIcon?.Clicked += Tapped;
    }

    protected override void OnDestroy() => promoIcon?.Clicked -= Tapped;

    private void Tapped(object sender, PromoItemEventArgs icon)
    {
        // While the voice of an earlier tap still exists, another tap makes no second voice.
        if (!crossPromoVoiceInstance && IconsPool.LoadTemplateWithCache("Prefabs/MAP/CROSS_PROMO_VOICE") is { } voice)
            crossPromoVoiceInstance = Clone(voice, Transform);
        ZX_AnalyticsController.instance.Notify(ZX_AnalyticsController.ActionTypes.CrossPromoTapped);
    }

    private void OnMouseDownMT() => Watch();

    // The lock stays until the end of the frame, for old scenes.
    private void OnMouseUpMT() => StartRoutine(VnRoutineHelper.WaitEndOfFrameThenCallback(Unlock));
}
