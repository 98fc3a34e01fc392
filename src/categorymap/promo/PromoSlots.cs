using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.Enums;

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
/// Unlocks the promo icons as soon as the finger is lifted. This does not open the dragged icon, because the icon's own button handles the
/// release first, while the icons are still locked.
/// </summary>
public sealed class ZJ_CheckCrosSwipe() : PromoDragGuard(distance: 3)
{
    private void OnMouseDownMT() => Watch();

    private void OnMouseUpMT() => Unlock();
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

    // Unlike ZJ_CheckCrosSwipe, this class keeps the lock until the end of the frame. Old scenes may depend on this.
    private void OnMouseUpMT() => StartRoutine(VnRoutineHelper.WaitEndOfFrameThenCallback(Unlock));
}

/// <summary>
/// Asks for the promo icons of the current language. If this language is Russian, the number of icons comes from this component.
/// </summary>
public sealed class ZJ_CrossControl : Script
{
    /// <summary>How many icons are asked for in addition to one icon for each window that the remote setting names.</summary>
    public int countCrosStart;

    protected override void OnStart()
    {
        var windows = (RemoteValues.Text("CROSS_WIN_NUMBERS") ?? "1_3_4").Split('_');
        CrossPromoHelper.Manager?.SetNumberOfPromosForLanguage(VornAppUILang.ru, countCrosStart + windows.Length);
        CrossPromoHelper.Manager?.LoadPromoForCurrentLanguage();
    }
}

/// <summary>Shows a film's preview picture from the web. A tap opens no film, so the film's own address has no effect.</summary>
public sealed class YouTubeMapIconController : Script
{
    private const int MostBytes = 4 * 1024 * 1024;

    public string _videoURL = "", _iconURL = "";

    /// <summary>Call this before the component starts.</summary>
    public void SetData(string video, string icon)
    {
        _videoURL = video;
        _iconURL = icon;
    }

    protected override void OnStart()
    {
        if (Transform.Find("PLACE3/PREVIEW")?.GetComponent<MeshRenderer>() is not { } preview) return;
        preview.Enabled = false;
        if (Uri.TryCreate(_iconURL, UriKind.Absolute, out var address) && address.Scheme == Uri.UriSchemeHttps)
            StartRoutine(Download(preview));
    }

    private IEnumerator Download(MeshRenderer preview)
    {
        var request = new WebRequest(_iconURL) { SizeLimit = MostBytes }.Send();
        yield return request;
        if (request.Error != null || request.Picture is not { } picture) yield break;
        preview.Material?.MainTexture = picture;
        preview.Enabled = true;
    }
}

/// <summary>Does nothing. Old scenes may contain this component.</summary>
public sealed class Map_LoadCross : Script;

/// <summary>Does nothing. Old scenes may contain this component.</summary>
public sealed class Omnix_CrossStopAnimation : Script;
