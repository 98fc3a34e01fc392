namespace Kelvo.ToolKit.Scenarios;

/// <summary>
/// A block runs the lines that are indented below its own line, once or several times. The lines "if a = b" and "nested [times]
/// [thread=NAME]" begin a block. The body of a macro and a whole thread are blocks too. A block without lines never finishes,
/// so its thread goes no further. Old scripts may depend on that.
/// </summary>
public sealed partial class Stage_Nested : Stage
{
    /// <summary>The mark at the end of a line. It takes effect when the command of the line has finished.</summary>
    private enum ExitMode { None, Continue, Break, Stop }

    private const int DeepestNesting = 1000;

    private int lineIndex, depth;

    /// <summary>
    /// How many passes are left. A negative number repeats the block until an exit mark ends it. Even with 0 the block runs once.
    /// </summary>
    private int loopCount = 1;

    /// <summary>The line at lineIndex while it runs.</summary>
    private Stage? stage;
    private ExitMode exitMode;
    private bool isIf;

    private bool IsRoot => scenario_thread.root_stage == this;
    private int Count => source!.subentries_count;

    public override void Init(string cmd, string[] args)
    {
        if (cmd == "if")
        {
            isIf = true;
            is_finished = !ScriptCondition.Holds(args);
            return;
        }
        loopCount = IntArgAt(args, 0, 1);
        if (FindArg(args, "thread", "") is not { Length: > 0 } name) return;
        // A new thread runs this block. The caller of Init sees that, and lets the old thread go on with the next line.
        parent_stage = null;
        depth = 0;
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
        stage ??= ParseStage(source!, lineIndex);
        while (stage != null)
        {
            stage.Update();
            if (!stage.is_finished) return;
            lineIndex++;
            Leave();
            stage = ParseStage(source!, lineIndex);
        }
        EndPass();
    }

    public override void OnGUI() => stage?.OnGUI();

    /// <summary>Applies the exit mark of the line that has just finished.</summary>
    private void Leave()
    {
        if (exitMode == ExitMode.Stop) scenario_thread.stop_scenario = true;
        if (exitMode != ExitMode.None || scenario_thread.stop_scenario) SkipToEnd();
    }

    /// <summary>Skips the remaining lines of the block. Only after the mark Continue can the block run again.</summary>
    private void SkipToEnd()
    {
        lineIndex = Count;
        if (exitMode != ExitMode.Continue) loopCount = 0;
        exitMode = ExitMode.None;
    }

    /// <summary>The next pass begins in the next frame.</summary>
    private void EndPass()
    {
        // A jump that has not found its label searches again from the first line.
        if (IsRoot && scenario_thread is { goto_label: not "", goto_loop: true, stop_scenario: false })
        {
            lineIndex = 0;
            return;
        }
        if (loopCount >= 1) loopCount--;
        if (loopCount == 0) is_finished = true;
        else lineIndex = 0;
    }

    private void SetDepthBelow(Stage_Nested parent)
    {
        depth = parent.depth + 1;
        if (depth > DeepestNesting)
            throw new ScenarioException($"More than {DeepestNesting} blocks inside each other: does a macro call itself?");
    }
}
