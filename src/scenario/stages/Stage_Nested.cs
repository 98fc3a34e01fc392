namespace Kelvo.ToolKit.Scenarios;

/// <summary>
/// Runs the lines below its own, one after the other, once or several times: "nested [times] [thread=NAME]", "if a = b", a macro's body,
/// and every thread as a whole. Without lines it holds its thread for good.
/// </summary>
public sealed partial class Stage_Nested : Stage
{
    /// <summary>What a mark at a line's end does when the line is done.</summary>
    private enum ExitMode { None, Continue, Break, Stop }

    private const int DeepestNesting = 1000;

    private int stage_id, loop_count = 1, depth;
    private Stage? stage;
    private ExitMode exit_mode;
    private bool is_if;

    private bool IsRoot => scenario_thread.root_stage == this;
    private int Count => source!.subentries_count;

    public override void Init(string cmd, string[] args)
    {
        if (cmd == "if")
        {
            is_if = true;
            is_finished = !ScriptCondition.Holds(args);
            return;
        }
        loop_count = IntArgAt(args, 0, 1);
        if (FindArg(args, "thread", "") is not { Length: > 0 } name) return;
        (parent_stage, depth) = (null, 0);
        scenario_player.StartThread(name, this);
    }

    public override void Update()
    {
        if (is_finished || Count == 0) return;
        if (scenario_thread.stop_scenario)
        {
            is_finished = true;
            return;
        }
        stage ??= ParseStage(source!, stage_id);
        while (stage != null)
        {
            stage.Update();
            if (!stage.is_finished) return;
            Leave();
            stage = ParseStage(source!, ++stage_id);
        }
        EndPass();
    }

    /// <summary>Does what the finished line's mark says; a stopped thread ends all its blocks.</summary>
    private void Leave()
    {
        if (exit_mode == ExitMode.Stop) scenario_thread.stop_scenario = true;
        if (exit_mode == ExitMode.None && !scenario_thread.stop_scenario) return;
        stage_id = Count;
        if (exit_mode != ExitMode.Continue) loop_count = 0;
        exit_mode = ExitMode.None;
    }

    /// <summary>The next pass begins in the next frame.</summary>
    private void EndPass()
    {
        if (IsRoot && scenario_thread is { goto_label: not "", goto_loop: true, stop_scenario: false })
        {
            stage_id = 0;
            return;
        }
        if (loop_count >= 1) loop_count--;
        if (loop_count == 0) is_finished = true;
        else stage_id = 0;
    }

    private Stage_Nested Below(Stage_Nested parent)
    {
        depth = parent.depth + 1;
        return depth <= DeepestNesting ? this : throw new ScenarioException($"More than {DeepestNesting} blocks inside each other: does a macro call itself?");
    }
}
