using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Opens a page with the log lines that contain the filter.</summary>
public abstract class ViewLogHistoryCommand : ConsoleCommand
{
    private readonly string filter;
    private AnalyticsViewBuilder? page;

    protected ViewLogHistoryCommand(string filter)
    {
        this.filter = filter;
        CloseAfterExecute = false;
    }

    public void Construct(ILogHistory history) => page = new(Path, filter, history);

    public override void Execute()
    {
        if (page != null) DebugConsole.Push(page);
    }
}

public sealed class AdsLogHistory() : ViewLogHistoryCommand(Tag)
{
    /// <summary>All log lines about ads begin with this text.</summary>
    public const string Tag = "<b><color=green>| Ads |</color></b>";

    public override string Path => "Zibzab/Log History/Ads";
}

/// <summary>
/// A page of the debug console with the log lines that contain the filter. New lines appear when the page is opened again.
/// </summary>
public sealed class AnalyticsViewBuilder(string title, string filter, ILogHistory history) : ConsolePage
{
    public override string Title => title;

    /// <summary>
    /// Until the page is opened for the first time, the text is "Log is empty". Each opening replaces the text by the current lines of the
    /// log, or by an empty text if there are no lines.
    /// </summary>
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
