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
    /// <summary>
    /// Until the page is opened for the first time, the text is "Log is empty". Each opening replaces it by the current entries of the log.
    /// </summary>
    private string[] entries = ["Log is empty"];

    public override string Title => title;

    public string Text => string.Join('\n', entries);

    public override void BeforeShow() => entries = [.. history.LogsWith(filter)];

    public override void Draw()
    {
        Category("Actions");
        if (DebugWindows.Button("Remove logs")) RemoveLogs();
        // Each entry has a label of its own, because only the labels in view cost time. One label for a long log would slow the game down.
        foreach (var entry in entries) DebugWindows.Label(entry);
    }

    public void RemoveLogs()
    {
        history.CleanUp(filter);
        entries = [];
    }
}
