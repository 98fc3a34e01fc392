namespace Kelvo.ToolKit.Scenarios;

/// <summary>
/// A script line that does something: made when its block reaches it, set up by <see cref="Init"/> and stepped
/// in the same and each later frame until it is finished. One without a command is finished from the start.
/// </summary>
public partial class Stage
{
    public ScenarioPlayer scenario_player = null!;
    public ScenarioThread scenario_thread = null!;

    /// <summary>The block in which it stands; null for a thread's own.</summary>
    public Stage? parent_stage;
    public ScenarioEntry? source;
    public bool is_finished = true;

    /// <summary>The block's own variables, shared by all that stands in it.</summary>
    public ScriptVariables Locals { get; protected set; } = new();

    public Stage Setup(Stage? parent, ScenarioEntry? line)
    {
        parent_stage = parent;
        if (parent != null)
        {
            Locals = parent.Locals;
            scenario_player = parent.scenario_player;
            scenario_thread = parent.scenario_thread;
        }
        source = line;
        is_finished = line == null;
        return this;
    }

    /// <summary>Takes the words behind the command word, with variables replaced. It may finish the line at once.</summary>
    public virtual void Init(string cmd, string[] args) { }

    /// <summary>It also follows an <see cref="Init"/> that has finished the line.</summary>
    public virtual void Update() { }

    /// <summary>Commands draw into the debug overlay here.</summary>
    public virtual void OnGUI() { }
}
