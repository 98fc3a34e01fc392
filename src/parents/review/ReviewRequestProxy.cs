using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Opens the page on which the game is rated. Callers have passed the gate.</summary>
public static class ReviewRequestProxy
{
    public static bool HasStore => AppConfig.StoreUrl != "";

    public static void OpenStore()
    {
        if (!HasStore) return;
        var remote = RemoteConfig.GetString(ReviewSettingManager.CreateAnalyticsKey("url"));
        Device.OpenLink(Address(remote));
    }

    /// <summary>A desktop has no review dialog of its own.</summary>
    public static void OpenReview() => OpenStore();

    // The store's web page, since nothing on a desktop takes a "market:" link.
    private static string Address(string remote)
    {
        if (remote == "") return ShareEngine.Link + "&reviewId=0";
        // Text that is no web address, such as "appPage", means the plain page.
        var isWebPage = Uri.TryCreate(remote, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https";
        return isWebPage ? remote : ShareEngine.Link;
    }
}
