using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit;

/// <summary>Old code still calls this log, but it writes nothing.</summary>
public sealed class Debug : GlobalSingletonBehaviour<Debug>
{
    private const string WritesNothing = "This log writes nothing. Write to EngineConsole.";

    /// <summary>Has no effect, but old scenes set it.</summary>
    public Component? TextUI;

    [Obsolete(WritesNothing)]
    public static void Log(params object?[] parts) { }

    [Obsolete(WritesNothing)]
    public static void LogError(params object?[] parts) { }

    protected override void OnStart() => Scenes.Keep(SceneObject);
}
