using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Prepares an email to support, with facts about the app and the computer and with room for the message.</summary>
public static class SupportEngine
{
    private const string Rule = "--------------------------------------";

    // The first letter is Cyrillic, because the existing reports know the event by that spelling.
    public static readonly string AnalyticsKey = ReviewSettingManager.CreateStringAnalyticsKey("\u0441ontactUs");

    public static string SupportEmail => AppConfig.SupportEmail;
    public static bool HasAddress => SupportEmail != "";
    public static string BundleIdentifier => BundleInfoBindings.bundleIdentifier;
    public static string BundleProductName => BundleInfoBindings.bundleProductName;
    public static string AppSettingsBundleIdentifier => AppSettings.instance.appInfo.bundleIdentifier;
    public static string AppVersion => VnCommonUtils.appVersion;
    public static VornAppUILang CurrentLanguage => AppState.instance.currentLang;

    public static string Subject => Uri.EscapeDataString("Support for: " + BundleProductName);
    public static string Body => Uri.EscapeDataString(BodyContent(CurrentLanguage == VornAppUILang.ru));

    public static string CreateSupportUri() => $"mailto:{SupportEmail}?subject={Subject}&body={Body}";

    /// <summary>Opens the player's mail program. Callers have to show the parental gate first.</summary>
    public static void OpenSupport() => Device.OpenLink(CreateSupportUri());

    public static void SendAnalytics(ContactUsMenuEventArgs? told) =>
        AnalyticsService.TrackEvent(AnalyticsKey,
            new Dictionary<string, object?> { ["action"] = told?.Action, ["menuType"] = told?.MenuType });

    private static string BodyContent(bool russian)
    {
        var facts = russian ? "ТЕХНИЧЕСКАЯ ИНФОРМАЦИЯ ДЛЯ СЛУЖБЫ ПОДДЕРЖКИ:" : "TECHNICAL INFORMATION FOR SUPPORT:";
        var message = russian ? "ТЕКСТ СООБЩЕНИЯ:" : "ENTER YOUR MESSAGE:";
        // Graphics drivers have no common way to tell the size of their memory.
        const string graphicsMegabytes = "unknown";
        var text = $"""
            {Rule}
            {facts}
             - BUNDLE: {BundleIdentifier};
             - INTERNAL_NAME: {AppSettingsBundleIdentifier} ({AppVersion});
             - OS: {Device.System}; {Device.Model};
             - CPU: {Device.Processor};
             - GPU: {Device.Graphics}; GPU_VER: {Device.GraphicsVersion};
             - RAM: {Device.MemoryMegabytes}; GPU_RAM: {graphicsMegabytes};
             - ENGINE_VER: {typeof(Device).Assembly.GetName().Version};
            {Rule}
            {message}


            """;
        // This file has the line breaks of Linux, but the mail needs those of the player's system.
        return text.ReplaceLineEndings();
    }
}
