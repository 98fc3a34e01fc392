namespace Kelvo.ToolKit.App;

/// <summary>Does nothing, because a desktop build has no cloud saves.</summary>
public static class CloudService
{
    public static bool isInited => false;
    public static void Init() { }
}
