using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>
/// Unlocks the promo icons as soon as the finger is lifted. This does not open the dragged icon, because the icon's own button handles the
/// release first, while the icons are still locked.
/// </summary>
public sealed class ZJ_CheckCrosSwipe : PromoDragGuard
{
    protected override bool IsDrag(float distance) => distance >= 3;

    private void OnMouseDownMT() => Watch();

    private void OnMouseUpMT() => Unlock();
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

/// <summary>Does nothing.</summary>
public sealed class Map_LoadCross : Script;

/// <summary>Does nothing.</summary>
public sealed class Omnix_CrossStopAnimation : Script;
