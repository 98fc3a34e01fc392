namespace Kelvo.ToolKit.Shell;

/// <summary>The log lines that contain a text, with a button that removes them.</summary>
public sealed class LogHistoryPage(string name, string filter, ILogHistory history) : ConsolePage
{
    /// <summary>What all lines of the advertisements begin with.</summary>
    public const string AdsTag = "<b><color=green>| Ads |</color></b>";

    public override string Title => name;
    public override IReadOnlyList<(string name, Action action)> Actions => [("Remove logs", Clear)];

    public static ConsoleCommand Command(string name, string filter, ILogHistory history)
    {
        var page = new LogHistoryPage(name, filter, history);
        return new($"Zibzab/Log History/{name}", () => DeveloperConsole.Push(page)) { CloseAfterExecute = false };
    }

    public override void Open() => Text = string.Join('\n', history.LogsWith(filter));

    private void Clear()
    {
        history.CleanUp(filter);
        Text = "";
    }
}
