using Kelvo.Engine;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>
/// A script that code assembles. A <see cref="ScenarioPlayer"/> on the same object runs it, unless the player has UseText.
/// </summary>
public sealed class Scenario : Script
{
    /// <summary>The children of this entry are the script's lines. The text of the entry itself is never run.</summary>
    [NotCopied] public ScenarioEntry? root_entry;

    // These have no effect, but old scenes set them.
    public bool compact_view, advanced_view, multiline;
}

/// <summary>Runs an indented script. Each frame, every thread of the script runs its next lines until a line needs time.</summary>
public sealed partial class ScenarioPlayer : Script
{
    /// <summary>Has no effect.</summary>
    public const int Version = 1;
    private const int MostThreads = 1000;

    /// <summary>When set, debug builds log every line that runs.</summary>
    public bool PrintTrace;

    /// <summary>When set, the script starts in OnWake instead of OnStart.</summary>
    public bool InitOnAwake;

    /// <summary>When set, the player runs its own text even if there is a <see cref="Scenario"/> on the same object.</summary>
    public bool UseText;

    /// <summary>When set, text in parentheses is a comment.</summary>
    public bool UseBracketComments;

    public TextWithFields source_code = new();

    private readonly List<ScenarioThread> threads = [];

    /// <summary>Each undoes a change that this script has made to the whole game.</summary>
    private readonly HashSet<Action> undos = [];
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
        block.Setup(parent: null, rootEntry);
        StartThread("", block);
        if (update) Step(block.scenario_thread);
    }

    /// <summary>A thread can start another thread during OnUpdate. The new thread then runs in the same frame, after the others.</summary>
    internal void StartThread(string name, Stage block)
    {
        if (threads.Count >= MostThreads) throw new ScenarioException($"More than {MostThreads} threads: does one start itself?");
        block.scenario_thread = new(name, block, this);
        threads.Add(block.scenario_thread);
    }

    /// <summary>Commands that change the whole game call this, because the next scene may have no script that undoes the change.</summary>
    internal void UndoAtEndOfScene(Action undo) => undos.Add(undo);

    protected override void OnWake()
    {
        Scenes.Loaded += OnSceneLoaded;
        UndoAtEndOf(SceneObject.Scene!);
        if (InitOnAwake) Init();
    }

    protected override void OnStart() => Init();

    protected override void OnUpdate()
    {
        UpdateTimeVars();
        for (var i = 0; i < threads.Count; i++) Step(threads[i]);
        threads.RemoveAll(thread => thread.root_stage.is_finished);
    }

    protected override void OnDestroy() => Scenes.Loaded -= OnSceneLoaded;

    /// <summary>The player may be destroyed long before its scene ends.</summary>
    private void UndoAtEndOf(Scene scene)
    {
        Scenes.Unloaded += Undo;

        void Undo(Scene unloaded)
        {
            if (unloaded != scene) return;
            Scenes.Unloaded -= Undo;
            foreach (var undo in undos) undo();
        }
    }

    /// <summary>An error ends the thread in which it happens. The other threads go on.</summary>
    private static void Step(ScenarioThread thread)
    {
        try { thread.root_stage.Update(); }
        catch (Exception e) { thread.Fail(e); }
    }

    /// <summary>
    /// The scene counts as loaded when all its objects are awake. What a script with InitOnAwake has set by then is set back.
    /// </summary>
    private static void OnSceneLoaded(Scene scene, LoadMode mode)
    {
        if (mode != LoadMode.Single) return;
        UpdateTimeVars();
        foreach (var info in ScenarioStages.StageInfos.Values) info.OnLevelWasLoaded?.Invoke();
    }
}
