using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Opens the log lines that contain a text.</summary>
public abstract class LogHistoryCommand : ConsoleCommand
{
    private readonly string filter;
    private LogHistoryPage? page;

    protected LogHistoryCommand(string filter) => (this.filter, CloseAfterExecute) = (filter, false);

    public void Construct(ILogHistory history) => page = new(Path, filter, history);

    public override void Execute()
    {
        if (page != null) DebugConsole.Push(page);
    }
}

public sealed class AllLogHistory() : LogHistoryCommand("")
{
    public override string Path => "Zibzab/Log History/All";
}

public sealed class AdsLogHistory() : LogHistoryCommand(Tag)
{
    /// <summary>What all lines of the advertisements begin with.</summary>
    public const string Tag = "<b><color=green>| Ads |</color></b>";

    public override string Path => "Zibzab/Log History/Ads";
}

public sealed class LogHistoryPage(string title, string filter, ILogHistory history) : ConsolePage
{
    public override string Title => title;
    public string Text { get; private set; } = "Log is empty";

    public override void BeforeShow() => Text = string.Join('\n', history.LogsWith(filter));

    public override void Draw()
    {
        Category("Actions");
        if (DebugWindows.Button("Remove logs")) RemoveLogs();
        DebugWindows.Label(Text);
    }

    public void RemoveLogs()
    {
        history.CleanUp(filter);
        Text = "";
    }
}
