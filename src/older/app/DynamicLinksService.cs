using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.App;

/// <summary>Does nothing, because a desktop build has no service for links into the app.</summary>
public static class DynamicLinksService
{
    public static bool isInited => false;
    public static void Init() { }
    public static string CreateAppStoreLink(string appId, VornAppReferalsSource source) => "";
}
