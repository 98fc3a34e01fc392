using Kelvo.Engine;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>A block of script lines that runs side by side with the player's other threads.</summary>
public sealed class ScenarioThread
{
    private readonly ScenarioPlayer player;

    static ScenarioThread() => Statics.OnReset(() =>
    {
        Started = null;
        AboutToLog = null;
        Failed = null;
    });

    internal ScenarioThread(string name, Stage block, ScenarioPlayer player)
    {
        this.name = name;
        root_stage = block;
        this.player = player;
        tag = name == "" ? player.Name : $"{player.Name} ({name})";
        Started.Raise(this);
    }

    // Developers' tools listen to these events.
    public static event Action<ScenarioThread>? Started, AboutToLog;
    public static event Action? Failed;

    /// <summary>The player's first thread has an empty name.</summary>
    public string name { get; }
    public Stage root_stage { get; }

    /// <summary>Names the thread in the console.</summary>
    public string tag { get; }

    /// <summary>When set, all blocks of the thread end.</summary>
    public bool stop_scenario { get; set; }

    /// <summary>During a jump, lines are skipped until a line begins with this label. At other times the label is empty.</summary>
    public string goto_label { get; set; } = "";

    /// <summary>Whether the search for the label starts again at the first line when the last line is reached.</summary>
    public bool goto_loop { get; private set; }

    public void SetGoto(string label, bool loop)
    {
        goto_label = label;
        goto_loop = loop;
    }

    /// <summary>Writes a line for developers.</summary>
    public void Log(string text)
    {
        AboutToLog.Raise(this);
        if (Game.DebugBuild) EngineConsole.Log($"{tag}: {text}", player);
    }

    internal void Fail(Exception error)
    {
        // The player removes a thread when its root stage is finished.
        root_stage.is_finished = true;
        AboutToLog.Raise(this);
        EngineConsole.Error($"{tag}: {error.Message}", player);
        Failed.Raise();
    }
}

/// <summary>Ends the thread in which it is thrown.</summary>
public sealed class ScenarioException(string message) : Exception(message);
