using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>A command under its menu path, such as "Tools/CrashReport/Force LogError".</summary>
public sealed record ConsoleCommand(string Path, Action Execute)
{
    /// <summary>Off for commands that open a page.</summary>
    public bool CloseAfterExecute { get; init; } = true;
}

/// <summary>A page of the console: a text below some buttons.</summary>
public abstract class ConsolePage
{
    public abstract string Title { get; }
    public string Text { get; protected set; } = "";
    public virtual IReadOnlyList<(string name, Action action)> Actions => [];

    /// <summary>Before it is shown.</summary>
    public virtual void Open() { }
}

/// <summary>What the console of development builds offers. Whoever draws it reads this.</summary>
public static class DeveloperConsole
{
    private static readonly List<ConsoleCommand> Listed = [];
    private static readonly Stack<ConsolePage> Opened = new();

    static DeveloperConsole() => Statics.OnReset(() =>
    {
        Listed.Clear();
        Opened.Clear();
    });

    public static IReadOnlyList<ConsoleCommand> Commands => Listed;

    /// <summary>The one on top; none shows the menu.</summary>
    public static ConsolePage? Page => Opened.TryPeek(out var page) ? page : null;

    public static void Add(params ReadOnlySpan<ConsoleCommand> commands) => Listed.AddRange(commands);

    public static void Push(ConsolePage page)
    {
        page.Open();
        Opened.Push(page);
    }

    public static void Back() => Opened.TryPop(out _);
}
