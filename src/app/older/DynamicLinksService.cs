using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.App;

/// <summary>Links into the app would come through here, but there is no such service.</summary>
public static class DynamicLinksService
{
    public static bool isInited => false;
    public static void Init() { }
    public static string CreateAppStoreLink(string appId, VornAppReferalsSource source) => "";
}
