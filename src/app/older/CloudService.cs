namespace Kelvo.ToolKit.App;

/// <summary>Cloud saves: a desktop build has no such service.</summary>
public static class CloudService
{
    public static bool isInited { get; private set; }
    public static void Init() { }
}
