namespace Kelvo.ToolKit.Scenarios;

/// <summary>
/// A script line while it runs. The block creates a stage when it reaches the line, and calls <see cref="Init"/> and <see cref="Update"/>.
/// If the stage is not finished then, the block calls Update again in each frame until it is.
/// </summary>
public partial class Stage
{
    public ScenarioPlayer scenario_player = null!;
    public ScenarioThread scenario_thread = null!;

    /// <summary>The block that contains the line. The outermost block of a thread has none.</summary>
    public Stage? parent_stage;
    public ScenarioEntry? source;

    /// <summary>
    /// A new stage is finished until <see cref="Setup"/> is called. For a line without a command, the block takes a new stage and does not
    /// call Setup, so the next line follows at once.
    /// </summary>
    public bool is_finished = true;

    /// <summary>The variables of the block, which all lines inside the block share.</summary>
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
        // An empty script has no line, so its block is finished at once.
        is_finished = line == null;
        return this;
    }

    /// <summary>Takes the words behind the command word, in which variables are already replaced by their values.</summary>
    public virtual void Init(string cmd, string[] args) { }

    /// <summary>Runs at least once, also for a stage that was finished in <see cref="Init"/>.</summary>
    public virtual void Update() { }

    /// <summary>Commands draw into the debug overlay here.</summary>
    public virtual void OnGUI() { }
}
