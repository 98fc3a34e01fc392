using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>The console lines of the letter learning system.</summary>
internal static class LearningLog
{
    public static void Say(string text) => EngineConsole.Log($"<color=cyan>LEARNING_SYSTEM</color> : {text}");

    /// <summary>Writes a line, but only in test mode.</summary>
    public static void Trace(this LSSettings settings, string text)
    {
        if (settings.testMode) Say(text);
    }
}
