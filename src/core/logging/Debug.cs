using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit;

/// <summary>The log call of older code, which keeps silent.</summary>
public sealed class Debug : GlobalSingletonBehaviour<Debug>
{
    /// <summary>A text element of the interface.</summary>
    public Component? TextUI;

    public static void Log(params object?[] parts) { }

    public static void LogError(params object?[] parts) { }

    protected override void OnStart() => Scenes.Keep(SceneObject);
}
