using Kelvo.Engine;

namespace Kelvo.ToolKit.DevTools;

/// <summary>A command that opens a page of the console. The page is made once and keeps its state when it is closed.</summary>
public abstract class Inspector<TPage> : ConsoleCommand where TPage : ConsolePage, new()
{
    protected Inspector() => CloseAfterExecute = false;

    public TPage viewBuilder => field ??= new();

    public override void Execute() => DebugConsole.Push(viewBuilder);
}

/// <summary>Switches the log off and on.</summary>
public sealed class LogState : ConsoleCommand
{
    public LogState() => CloseAfterExecute = false;

    public override string Path => $"Console/LogEnabled: {LogEnabled}";

    public bool LogEnabled => EngineConsole.Enabled;

    public static void LogEnabledChanged(bool enabled) => EngineConsole.Enabled = enabled;

    public override void Execute() => LogEnabledChanged(!LogEnabled);
}

public sealed class OpenOverlay : ConsoleCommand
{
    public override string Path => "Tools/Overlay";

    public override void Execute() => DebugGUI.Instance?.InitWindows(force_show: true);
}
