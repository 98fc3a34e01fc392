using System.Reflection;

namespace Kelvo.Engine;

/// <summary>
/// A developer's command, listed under its menu path ("Tools/Crash/Abort"). The console finds every subclass in the registered assemblies.
/// </summary>
public abstract class ConsoleCommand
{
    public abstract string Path { get; }

    /// <summary>False for a command that has nothing to do in this build. The menu leaves it out.</summary>
    public virtual bool IsListed => true;

    /// <summary>Whether the console closes after the command. A command that opens a page sets this to false.</summary>
    public bool CloseAfterExecute { get; set; } = true;

    public abstract void Execute();
}

/// <summary>A page that a command opens, with categories of buttons, texts and input rows.</summary>
public abstract class ConsolePage
{
    public abstract string Title { get; }

    /// <summary>Called when the page is opened, to read the values that the page shows.</summary>
    public virtual void BeforeShow() { }

    /// <summary>Called in every frame to build the page with <see cref="DebugWindows"/>.</summary>
    public abstract void Draw();

    protected static void Category(string name)
    {
        DebugWindows.Space();
        DebugWindows.Label($"— {name} —");
    }

    protected static string Input(string label, string text)
    {
        DebugWindows.Row(() =>
        {
            DebugWindows.Label(label, 240);
            text = DebugWindows.TextField(text, 320);
        });
        return text;
    }
}

/// <summary>The console of development builds: F12 opens a menu of all commands.</summary>
public static class DebugConsole
{
    private static readonly List<Assembly> Assemblies = [];
    private static readonly Stack<ConsolePage> Pages = new();
    private static List<ConsoleCommand>? commands;

    /// <summary>
    /// The commands in the menu. They are chosen when the console opens and not in every frame, because a command may write to the log when
    /// it is asked whether it is listed.
    /// </summary>
    private static ConsoleCommand[] listed = [];

    /// <summary>The menu path of the open folder, which ends with a slash; empty for the whole menu.</summary>
    private static string folder = "";
    private static Vector2 scroll;

    static DebugConsole() => Statics.OnReset(() =>
    {
        Pages.Clear();
        commands = null;
        listed = [];
        folder = "";
        IsOpen = false;
        CommandsCreated = null;
        scroll = default;
    });

    /// <summary>Raised once, when all commands have been created. Listeners can set up the commands before the first one runs.</summary>
    public static event Action? CommandsCreated;
    public static bool IsOpen { get; private set; }

    public static IReadOnlyList<ConsoleCommand> Commands
    {
        get
        {
            if (commands != null) return commands;
            var types = Assemblies.SelectMany(assembly => assembly.GetTypes()).Where(IsCommand);
            var created = types.Select(type => (ConsoleCommand)Activator.CreateInstance(type)!);
            commands = [.. created.OrderBy(command => command.Path, StringComparer.Ordinal)];
            CommandsCreated.Raise();
            return commands;
        }
    }

    public static void Register(Assembly assembly)
    {
        if (!Assemblies.Contains(assembly)) Assemblies.Add(assembly);
    }

    public static void Open()
    {
        listed = [.. Commands.Where(command => command.IsListed)];
        IsOpen = true;
    }

    public static void Close()
    {
        IsOpen = false;
        Pages.Clear();
        DebugPointer.TakeKeyboard();
    }

    public static void Push(ConsolePage page)
    {
        page.BeforeShow();
        Pages.Push(page);
        scroll = default;
    }

    public static void Execute(ConsoleCommand command)
    {
        try { command.Execute(); }
        catch (Exception e) { EngineConsole.Exception(e); }
        if (command.CloseAfterExecute) Close();
    }

    internal static void NextFrame()
    {
        if (!Game.DebugBuild || !InputState.Keyboard.Pressed(Keys.F12)) return;
        if (IsOpen) Close();
        else Open();
    }

    /// <summary>While the console is open, this is called after all other debug windows, so that the console lies over them.</summary>
    internal static void Draw()
    {
        const float margin = 40, besideContent = 20, titleAndButtons = 90;
        var area = new Rect(margin, margin, Math.Max(300, Screen.Width - 2 * margin), Math.Max(200, Screen.Height - 2 * margin));
        Pages.TryPeek(out var page);
        var title = page?.Title ?? "Console /" + folder;
        Action content = page != null ? page.Draw : ListCommands;
        DebugWindows.Window("console", area, title, DrawInside, modal: true);

        void DrawInside()
        {
            DebugWindows.Row(DrawButtons);
            scroll = DebugWindows.Scroll(scroll, new(area.width - besideContent, area.height - titleAndButtons), content);
        }
    }

    private static bool IsCommand(Type type) =>
        !type.IsAbstract && type.IsSubclassOf(typeof(ConsoleCommand)) && type.GetConstructor([]) != null;

    private static void DrawButtons()
    {
        if (DebugWindows.Button("Close")) Close();
        var leadsBack = Pages.Count > 0 || folder != "";
        if (leadsBack && DebugWindows.Button("Back")) Back();
    }

    private static void Back()
    {
        if (Pages.TryPop(out _)) return;
        folder = folder.TrimEnd('/');
        folder = folder[..(folder.LastIndexOf('/') + 1)];
    }

    private static void ListCommands()
    {
        // A press on a folder's button changes the field in the middle of this method. The rest of the list still belongs to the old
        // folder.
        var shown = folder;
        var below = listed.Where(c => c.Path.StartsWith(shown, StringComparison.Ordinal));
        // The commands that lie in the open folder itself have the key null.
        var byFolder = below.ToLookup(c => FolderIn(c.Path, shown));
        foreach (var group in byFolder)
            if (group.Key is { } name && DebugWindows.Button(name + " …", 320)) folder = $"{shown}{name}/";
        foreach (var command in byFolder[null])
            if (DebugWindows.Button(command.Path[shown.Length..], 320)) Execute(command);
    }

    /// <summary>
    /// Returns the folder inside the open folder that leads to a command; null when the command lies in the open folder itself.
    /// </summary>
    private static string? FolderIn(string path, string open)
    {
        var end = path.IndexOf('/', open.Length);
        return end < 0 ? null : path[open.Length..end];
    }
}
