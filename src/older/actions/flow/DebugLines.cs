using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Writes a line that stands out in the console.</summary>
public sealed class ZJ_DebugLogger : InstantAction
{
    public enum Level { info, warning, error }

    public Var<string> LogMassage = "";
    public Level logType;

    internal static LineKind KindOf(Level level) =>
        level switch { Level.warning => LineKind.Warning, Level.error => LineKind.Error, _ => LineKind.Log };

    protected override void Work()
    {
        if (string.IsNullOrEmpty(LogMassage.Value)) return;

        // EngineConsole writes only this line. Log would put the names of the machine and the state in front.
        EngineConsole.Write(KindOf(logType), "<color=red>ZJ_DebugLogger</color> : " + LogMassage.Value, stack: "");
    }
}

/// <summary>Writes a 2D vector variable to the console.</summary>
public sealed class WJ_DebugVector2 : InstantAction
{
    public ZJ_DebugLogger.Level logLevel;
    public Var<Vector2> vector2Variable = new();

    protected override void Work()
    {
        var text = vector2Variable.Bound ? $"{vector2Variable.Name}: {vector2Variable}" : "None";
        Log.Write(ZJ_DebugLogger.KindOf(logLevel), text);
    }
}

/// <summary>Appends a message to a text on the screen. Without a given text, the object "debugText" shows the message.</summary>
public sealed class ZJ_DebugLogToScreen : InstantAction
{
    public RichTextBase? debugText;
    public Var<string> DebugMassage = "";

    protected override void Work()
    {
        if (!debugText) debugText = Search.Find("debugText")?.GetComponent<RichTextBase>();
        if (debugText) debugText.Text += DebugMassage.Value + "//";
        else EngineConsole.Log("ZJ_DebugLogToScreen - Empty debugText");
    }
}
