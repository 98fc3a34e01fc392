using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Opens the page on which the game is rated. Callers have to show the gate first.</summary>
public static class ReviewRequestProxy
{
    public static bool HasStore => AppConfig.StoreUrl != "";

    public static void OpenStore()
    {
        if (!HasStore) return;
        var remote = RemoteConfig.GetString(ReviewSettingManager.CreateAnalyticsKey("url"));
        Device.OpenLink(Address(remote));
    }

    /// <summary>A desktop has no review dialog, so the store opens instead.</summary>
    public static void OpenReview() => OpenStore();

    // Only web pages are opened, because no program on a desktop opens a "market:" link.
    private static string Address(string remote)
    {
        // Without a remote text, the store's page opens at its reviews.
        if (remote == "") return ShareEngine.Link + "&reviewId=0";
        var isWebPage = Uri.TryCreate(remote, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https";
        if (isWebPage) return remote;
        // Everything else, such as "appPage" or a "market:" link, opens the game's page in the store.
        return ShareEngine.Link;
    }
}
