using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit;

/// <summary>
/// Older code still calls this log, but the log writes nothing. Like other global services, the log stays when the scene changes.
/// </summary>
public sealed class Debug : GlobalSingletonBehaviour<Debug>
{
    private const string WritesNothing = "This log writes nothing. Write to EngineConsole.";

    /// <summary>Older scenes set this field. Nothing reads it.</summary>
    public Component? TextUI;

    [Obsolete(WritesNothing)]
    public static void Log(params object?[] parts) { }

    [Obsolete(WritesNothing)]
    public static void LogError(params object?[] parts) { }

    protected override void OnStart() => Scenes.Keep(SceneObject);
}
