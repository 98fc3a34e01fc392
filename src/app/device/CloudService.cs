namespace Kelvo.ToolKit.App;

/// <summary>Progress in a cloud: there is no such service.</summary>
public static class CloudService
{
    public static bool isInited { get; private set; }
    public static void Init() { }
}
