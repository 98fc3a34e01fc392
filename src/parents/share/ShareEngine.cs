using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Remote;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Shares the link to the game, and sends the analytics events of the share menu.</summary>
public static class ShareEngine
{
    private const string CopiedNote = "UI/shareCopied";
    private const float NoteSeconds = 4;

    private static readonly string AnalyticsKey = ReviewSettingManager.CreateStringAnalyticsKey("sharingLink");

    static ShareEngine() => Statics.OnReset(Analytics.Clear);

    /// <summary>Values of the open share menu, for later events.</summary>
    public static Dictionary<string, string> Analytics { get; } = [];

    /// <summary>The game's page on the store's web site.</summary>
    public static string Link => GetLink();

    public static string GetLink() => UriUtil.GetStorePage(AppSettings.instance.appInfo.appId);

    /// <summary>A desktop has no share sheet: the text goes to the clipboard, and a note tells the grown-up.</summary>
    public static void Share(string text)
    {
        // Reports count this as the opening of the share sheet.
        SendAnalytics(new ShareMenuEventArgs { Action = "openMenu", MenuType = Analytics.GetValueOrDefault("menuType", "") });
        Device.Clipboard = text;
        if (MenuViews.Show(CopiedNote) is { } note) EngineObject.Destroy(note, NoteSeconds);
    }

    public static void SendAnalytics(ShareMenuEventArgs told) =>
        SendAnalytics(new Dictionary<string, object?> { ["action"] = told.Action, ["menuType"] = told.MenuType });

    public static void SendAnalytics(IReadOnlyDictionary<string, object?> parameters) =>
        AnalyticsService.TrackEvent(AnalyticsKey, parameters);
}
