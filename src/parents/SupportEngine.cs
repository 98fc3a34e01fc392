using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Prepares the letter to support: what they need to know about the app and the computer, and room for the message.</summary>
public static class SupportEngine
{
    private const string Rule = "--------------------------------------";

    public static string CreateSupportUri() =>
        $"mailto:{AppConfig.SupportEmail}?subject={Uri.EscapeDataString(Subject)}"
            + $"&body={Uri.EscapeDataString(BodyContent(AppState.instance.currentLang == VornAppUILang.ru))}";

    private static string Subject => "Support for: " + BundleInfoBindings.bundleProductName;

    /// <summary>Only what a computer tells about itself.</summary>
    private static string BodyContent(bool russian) => $"""
        {Rule}
        {(russian ? "ТЕХНИЧЕСКАЯ ИНФОРМАЦИЯ ДЛЯ СЛУЖБЫ ПОДДЕРЖКИ:" : "TECHNICAL INFORMATION FOR SUPPORT:")}
         - BUNDLE: {BundleInfoBindings.bundleIdentifier};
         - INTERNAL_NAME: {AppSettings.instance.appInfo.bundleIdentifier} ({VnCommonUtils.appVersion});
         - OS: {Device.System}; {Device.Model};
         - CPU: {Device.Processor};
         - GPU: {Device.Graphics};
         - RAM: {Device.MemoryMegabytes};
         - ENGINE_VER: {typeof(Device).Assembly.GetName().Version};
        {Rule}
        {(russian ? "ТЕКСТ СООБЩЕНИЯ:" : "ENTER YOUR MESSAGE:")}


        """;
}
