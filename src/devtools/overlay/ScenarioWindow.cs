using Kelvo.Engine;
using Kelvo.ToolKit.Scenarios;

namespace Kelvo.ToolKit.DevTools;

/// <summary>
/// Lists the threads of all scripts so far and the scripts' global variables. If a thread is chosen, the logs window shows only the lines
/// of this thread.
/// </summary>
public sealed class ScenarioWindow : GuiWindow
{
    private const string Title = "Scenarios";

    /// <summary>The tags of earlier scenes stay, like their lines in the log.</summary>
    private static readonly SortedSet<string> threadTags = [];
    private readonly DebugGUI.LogsWindow logs;

    static ScenarioWindow() => Statics.OnReset(threadTags.Clear);

    private ScenarioWindow(DebugGUI overlay)
    {
        logs = overlay.wndLogs;
        title = Title;
        windowRect = new(0, 0, 200, 200);
        BodyCallback = Draw_Body;
        Center();
        overlay.AddExtraWindow(this);
    }

    /// <summary>
    /// After this call, each scene in which a script starts gets the overlay and this window, and a script that fails opens the logs
    /// window.
    /// </summary>
    public static void Listen()
    {
        ScenarioThread.Started += Note;
        ScenarioThread.AboutToLog += thread => DebugGUI.LogTag = thread.tag;
        ScenarioThread.Failed += ShowLogs;
    }

    public void Draw_Body(GuiWindow window)
    {
        foreach (var tag in threadTags)
        {
            var wasChosen = logs.filterTag == tag;
            var isChosen = DebugWindows.Toggle(tag, wasChosen);
            if (isChosen == wasChosen) continue;
            logs.filterTag = isChosen ? tag : null;
        }
        foreach (var (name, text) in ScenarioPlayer.Globals.Texts) DebugWindows.Label($"{name} := {text}");
        foreach (var (name, thing) in ScenarioPlayer.Globals.Objects) DebugWindows.Label($"{name} := {thing?.Name}");
    }

    private static void Note(ScenarioThread thread)
    {
        // Instance adds the overlay to a scene that has none. It is only null while the game is closing.
        if (DebugGUI.Instance is not { } overlay) return;
        if (overlay.FindExtraWindow(Title) == null) _ = new ScenarioWindow(overlay);
        threadTags.Add(thread.tag);
    }

    private static void ShowLogs()
    {
        var window = DebugGUI.Instance?.wndLogs;
        if (window == null || window.is_visible) return;
        window.windowRect.Size = Screen.Size / 2;
        // An infinite scroll position shows the end of the list.
        window.scrollPosition = new(0, float.PositiveInfinity);
        window.Show();
    }
}
