using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Remote;

namespace Kelvo.Legacy.ToolKit;

/// <summary>The game's link for passing on, and what analytics hears about the share menu.</summary>
public static class ShareEngine
{
    private const string CopiedNote = "UI/shareCopied";
    private const float NoteSeconds = 4;

    private static readonly string AnalyticsKey = ReviewSettingManager.CreateStringAnalyticsKey("sharingLink");

    static ShareEngine() => Statics.OnReset(Analytics.Clear);

    /// <summary>What the open menu adds to later events.</summary>
    public static Dictionary<string, string> Analytics { get; } = [];

    /// <summary>The game's page on the store's web site.</summary>
    public static string Link => GetLink();

    public static string GetLink() => UriUtil.GetStorePage(AppSettings.instance.appInfo.appId);

    /// <summary>A desktop has no share sheet: the text goes to the clipboard, and a note says so.</summary>
    public static void Share(string text)
    {
        SendAnalytics(new ShareMenuEventArgs { Action = "openMenu", MenuType = Analytics.GetValueOrDefault("menuType", "") });
        Device.Clipboard = text;
        if (MenuViews.Show(CopiedNote) is { } note) EngineObject.Destroy(note, NoteSeconds);
    }

    public static void SendAnalytics(ShareMenuEventArgs told) =>
        SendAnalytics(new Dictionary<string, object?> { ["action"] = told.Action, ["menuType"] = told.MenuType });

    public static void SendAnalytics(IReadOnlyDictionary<string, object?> parameters) =>
        AnalyticsService.TrackEvent(AnalyticsKey, parameters);
}
