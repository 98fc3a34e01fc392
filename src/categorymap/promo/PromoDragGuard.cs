using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.CrossPromo;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Locks all promo icons while the finger drags this promo icon, so that lifting the finger opens none of them.</summary>
public abstract class PromoDragGuard : Script
{
    private Vector3? startPosition;
    private Vector2 pressedAt;
    private bool holdsLock;

    /// <summary>Tells from the distance that the icon has moved since it was pressed whether it is being dragged.</summary>
    protected abstract bool IsDrag(float distance);

    protected void Watch()
    {
        startPosition = Transform.Position;
        pressedAt = Finger.Point;
    }

    protected void Unlock()
    {
        if (holdsLock) OpenUIViewPromo.lockPromoTouches = false;
        startPosition = null;
        holdsLock = false;
    }

    protected override void OnLateUpdate()
    {
        if (startPosition is not { } start) return;
        // A swipe up or down does not move the page, so the icon stays below the finger.
        var isSwipe = Vector2.Distance(pressedAt, Finger.Point) > CategoryIcon.SwipeDistance;
        if (!isSwipe && !IsDrag(Vector3.Distance(start, Transform.Position))) return;
        OpenUIViewPromo.lockPromoTouches = true;
        holdsLock = true;
    }

    protected override void OnDisable() => Unlock();
}

/// <summary>
/// Locks the promo icons of a page during a drag. A tap on the promo icon of the same object plays a voice and is reported.
/// </summary>
public sealed class Map_CrossScrollConnection : PromoDragGuard
{
    private OpenUIViewPromo? promoIcon;
    private SceneObject? crossPromoVoiceInstance;

    protected override bool IsDrag(float distance) => distance > 1;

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

    private void OnMouseUpMT()
    {
        // The page may have slid away under the finger. Then the icon is hidden, and has given up the lock already.
        if (!IsActiveAndEnabled) return;
        // The lock stays until the end of the frame, for old scenes.
        StartRoutine(VnRoutineHelper.WaitEndOfFrameThenCallback(Unlock));
    }
}
