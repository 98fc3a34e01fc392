namespace Kelvo.ToolKit.App;

/// <summary>Cloud saves: a desktop build has no such service.</summary>
public static class CloudService
{
    public static bool isInited => false;
    public static void Init() { }
}
