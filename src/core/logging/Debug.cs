using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit;

/// <summary>The log of older code. Its calls remain, but write nothing.</summary>
public sealed class Debug : GlobalSingletonBehaviour<Debug>
{
    /// <summary>Scenes may name a text of the interface here; nothing is written to it.</summary>
    public Component? TextUI;

    public static void Log(params object?[] parts) { }

    public static void LogError(params object?[] parts) { }

    protected override void OnStart() => Scenes.Keep(SceneObject);
}
