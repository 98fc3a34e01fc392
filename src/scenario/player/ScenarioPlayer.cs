using Kelvo.Engine;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>A script that code assembles. A player on the same object runs it, unless the player is told to use its own text.</summary>
public sealed class Scenario : Script
{
    /// <summary>The entry's children are the script's lines. Its own text is never run.</summary>
    [NotCopied] public ScenarioEntry? root_entry;

    // Older scenes carry these switches of a script editor; nothing reads them.
    public bool compact_view, advanced_view, multiline;
}

/// <summary>Runs an indented script: its threads take turns once a frame, each line after line until one needs time.</summary>
public sealed partial class ScenarioPlayer : Script
{
    public const int Version = 1;
    private const int MostThreads = 1000;

    /// <summary>Tells every line that runs, in debug builds.</summary>
    public bool PrintTrace;

    /// <summary>The script then starts when the player wakes, and does not wait for the first frame.</summary>
    public bool InitOnAwake;

    /// <summary>The player then runs its own text even when a <see cref="Scenario"/> stands beside it.</summary>
    public bool UseText;

    /// <summary>What stands in parentheses is a comment.</summary>
    public bool UseBracketComments;
    public TextWithFields source_code = new();

    private readonly List<ScenarioThread> threads = [];
    private bool initialized;
    private ScenarioEntry? rootEntry;

    internal IReadOnlyList<ScenarioThread> Threads => threads;

    public void Init()
    {
        if (initialized) return;
        initialized = true;
        UpdateTimeVars();
        foreach (var info in ScenarioStages.StageInfos.Values) info.OnScenarioInit?.Invoke();
        var scenario = GetComponent<Scenario>();
        if (!scenario) UseText = true;
        if (UseText) ParseSourceCode();
        else rootEntry = scenario!.root_entry;
        AddRootStageThread(update: true);
    }

    public void ParseSourceCode()
    {
        rootEntry = new() { subentries = [] };
        ScenarioText.Parse(source_code, rootEntry);
    }

    public void AddRootStageThread(bool update)
    {
        UpdateTimeVars();
        var block = new Stage_Nested { scenario_player = this };
        block.Setup(null, rootEntry);
        StartThread("", block);
        block.Init("", []);
        if (update) Step(block.scenario_thread);
    }

    /// <summary>A thread that is started during the threads' turns takes its own first turn in the same frame, after the others.</summary>
    internal void StartThread(string name, Stage block)
    {
        if (threads.Count >= MostThreads) throw new ScenarioException($"More than {MostThreads} threads: does one start itself?");
        block.scenario_thread = new(name, block, this);
        threads.Add(block.scenario_thread);
    }

    protected override void OnWake()
    {
        Scenes.Loaded += OnSceneLoaded;
        if (InitOnAwake) Init();
    }

    protected override void OnStart() => Init();

    protected override void OnUpdate()
    {
        UpdateTimeVars();
        for (var i = 0; i < threads.Count; i++) Step(threads[i]);
        threads.RemoveAll(thread => thread.root_stage.is_finished);
    }

    protected override void OnDestroy()
    {
        Scenes.Loaded -= OnSceneLoaded;
        // The next scene may have no player that would set time going again.
        if (Game.SceneUnloading) Stage_TimeScale.Reset();
    }

    /// <summary>An error ends its thread only.</summary>
    private static void Step(ScenarioThread thread)
    {
        try { thread.root_stage.Update(); }
        catch (Exception e) { thread.Fail(e); }
    }

    private static void OnSceneLoaded(Scene scene, LoadMode mode)
    {
        if (mode != LoadMode.Single) return;
        UpdateTimeVars();
        foreach (var info in ScenarioStages.StageInfos.Values) info.OnLevelWasLoaded?.Invoke();
    }
}
