namespace Kelvo.Engine;

/// <summary>Loads every authored file and collects all faults. The loaded objects do not wake.</summary>
public sealed class AuthoredCheck
{
    private static readonly List<Func<IEnumerable<string>>> GameChecks = [];

    private readonly EventCheck events = new();
    private readonly ClipCheck clips = new();
    private readonly TouchCheck touches = new();

    private AuthoredCheck() { }

    /// <summary>While this is true, readers also look for faults that they ignore during play to save time.</summary>
    internal static bool Running { get; private set; }

    /// <summary>The event that a thing gets when it is touched.</summary>
    public static string TouchEvent { get; set; } = "";

    /// <summary>Adds a check of the game's own. It runs when all files have been read, and gives one line for each fault.</summary>
    public static void Add(Func<IEnumerable<string>> findFaults) => GameChecks.Add(findFaults);

    /// <summary>Prints all faults for the command line. Returns the exit code, which is 1 when there are faults.</summary>
    public static int Print()
    {
        var faults = Run();
        foreach (var fault in faults) Console.Error.WriteLine(fault);
        Console.WriteLine(faults.Length switch
        {
            0 => "All authored files are sound.",
            1 => "1 fault",
            var count => $"{count} faults",
        });
        return faults.Length == 0 ? 0 : 1;
    }

    /// <summary>One line for each fault, in the order of the files.</summary>
    public static string[] Run()
    {
        HashSet<string> faults = [];
        void Listen(ConsoleLine line)
        {
            if (line.Kind is LineKind.Error or LineKind.Exception or LineKind.Warning)
                lock (faults) faults.Add(line.Text);
        }

        AssetSource.FinishPreloads();
        // Setting the folder makes the engine forget all files that it has read. The check must read every file anew.
        Assets.Folder = Assets.Folder;
        AuthoredReader.ForgetReported();
        EngineConsole.WrittenAnyThread += Listen;
        Running = true;
        try { new AuthoredCheck().CheckAll(); }
        finally
        {
            Running = false;
            EngineConsole.WrittenAnyThread -= Listen;
        }
        return [.. faults.Order(StringComparer.Ordinal)];
    }

    private void CheckAll()
    {
        // A file that cannot be parsed brings faults in all that need it, so such files are told alone.
        if (!CanParseAll()) return;
        // The globals are loaded first, because all threads below need them.
        Globals.Load();
        CheckNames(Assets.Resources.Files, f => f.Path);
        CheckNames(SceneFiles.All, f => f.Name);
        Parallel.ForEach(Assets.Resources.Files, file => Guarded(file, CheckFile));
        Parallel.ForEach(SceneFiles.All, file => Guarded(file, CheckScene));
        foreach (var path in Scenes.BuildList)
            if (SceneFiles.Find(path) == null) EngineConsole.Error($"scenes.yaml: there is no scene \"{path}\"");
        // Reading the files has started preloads on other threads. They must end first, because they too note names for WrittenNames.Check.
        AssetSource.FinishPreloads();
        WrittenNames.Check();
        events.Conclude();
        clips.Conclude();
        touches.Conclude();
        foreach (var fault in GameChecks.SelectMany(findFaults => findFaults())) EngineConsole.Error(fault);
    }

    /// <summary>Reports the files that cannot be parsed, and returns true when there are none.</summary>
    private static bool CanParseAll()
    {
        var canParse = true;
        Parallel.ForEach(Assets.Resources.Files.Concat(SceneFiles.All).Concat(GlobalsFile.All), file =>
        {
            if (!file.Extension.EndsWith(".yaml", StringComparison.Ordinal)) return;
            try { file.Yaml(); }
            catch (AuthoringException e)
            {
                AuthoredReader.Report(e);
                canParse = false;
            }
        });
        return canParse;
    }

    private static void Guarded(AssetFile file, Action<AssetFile> check)
    {
        try { check(file); }
        catch (AuthoringException e) { AuthoredReader.Report(e); }
        catch (Exception e) { EngineConsole.Error($"{file}: {e.Message}"); }
    }

    /// <summary>
    /// Reports two files with the same name and extension, because the game would load only one of them. Case does not matter.
    /// </summary>
    private static void CheckNames(IEnumerable<AssetFile> files, Func<AssetFile, string> nameOf)
    {
        foreach (var same in files.GroupBy(f => (nameOf(f).ToLowerInvariant(), f.Extension)))
            if (same.Count() > 1) EngineConsole.Error($"{same.First()}: hides {same.Last()}");
    }

    /// <summary>Loading a file reports most faults. Only state machines and graphs need a further check.</summary>
    private void CheckFile(AssetFile file)
    {
        foreach (var kind in AssetKinds.For(file.Extension, typeof(EngineObject)))
            switch (file.Load(file.Path, kind.Type))
            {
                case SceneObject template:
                    CheckMachines(template, inScene: false);
                    clips.Add(template);
                    break;
                case Graph graph: CheckGraph(graph, owner: null); break;
            }
    }

    private void CheckScene(AssetFile file)
    {
        var roots = SceneFiles.Build(file.Path);
        // Paths from the root can be looked up only in a scene. The objects do not wake in this scene.
        var scene = new Scene(file.Name, file.Path, buildIndex: -1);
        foreach (var root in roots) root.Transform.MoveToScene(scene);
        foreach (var root in roots)
        {
            foreach (var component in root.GetComponentsInChildren<Component>(includeInactive: true)) LateReference.ResolveAll(component);
            CheckMachines(root, inScene: true);
            clips.Add(root);
            touches.Add(file, root);
        }
    }

    private void CheckMachines(SceneObject root, bool inScene)
    {
        // An object in a template may still get further components in a scene, so only actions in scenes are checked together with their
        // owner.
        foreach (var machine in root.GetComponentsInChildren<StateMachine>(includeInactive: true))
            if (machine.Graph is { } graph) CheckGraph(graph, owner: inScene ? machine.SceneObject : null);
    }

    private void CheckGraph(Graph graph, SceneObject? owner)
    {
        events.Add(graph);
        GraphFile.Check(graph, Inspect, owner);

        void Inspect(MachineAction action, WrittenAction written)
        {
            if (owner != null) action.Owner = owner;
            events.Add(graph, action, written);
            if (action.Check() is { } fault) throw written.Name.Error($"{written.Name}: {fault}");
        }
    }
}
