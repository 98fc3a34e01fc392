namespace Kelvo.Engine;

/// <summary>Loads every authored file, without waking anything, and collects all faults.</summary>
public static class AuthoredCheck
{
    /// <summary>For the command line; the exit code is 1 when there are faults.</summary>
    public static int Print()
    {
        var faults = Run();
        foreach (var fault in faults) Console.Error.WriteLine(fault);
        Console.WriteLine(faults.Length == 0 ? "All authored files are sound." : $"{faults.Length} faults");
        return faults.Length == 0 ? 0 : 1;
    }

    /// <summary>One line a fault, in the order of the files.</summary>
    public static string[] Run()
    {
        HashSet<string> faults = [];
        void Listen(ConsoleLine line)
        {
            if (line.Kind is LineKind.Error or LineKind.Exception or LineKind.Warning)
                lock (faults) faults.Add(line.Text);
        }

        EngineConsole.WrittenAnyThread += Listen;
        try
        {
            CheckNames(Assets.Resources.Files, f => f.Path);
            CheckNames(SceneFiles.All, f => f.Name);
            Parallel.ForEach(Assets.Resources.Files, CheckFile);
            Parallel.ForEach(SceneFiles.All.Where(f => f.Extension == ".yaml"), CheckScene);
            foreach (var path in Scenes.BuildList)
                if (SceneFiles.Find(path) == null) EngineConsole.Error($"scenes.yaml: there is no scene \"{path}\"");
        }
        finally { EngineConsole.WrittenAnyThread -= Listen; }
        return [.. faults.Order(StringComparer.Ordinal)];
    }

    /// <summary>Case does not count, and scenes are found by name alone: a second file of a kind could never be loaded.</summary>
    private static void CheckNames(IEnumerable<AssetFile> files, Func<AssetFile, string> nameOf)
    {
        foreach (var same in files.GroupBy(f => (nameOf(f).ToLowerInvariant(), f.Extension)))
            if (same.Count() > 1) EngineConsole.Error($"{same.First()}: hides {same.Last()}");
    }

    private static void CheckFile(AssetFile file)
    {
        foreach (var kind in AssetKinds.For(file.Extension, typeof(EngineObject)))
            switch (file.Load(file.Path, kind.Type))
            {
                case SceneObject template: CheckMachines(template, inScene: false); break;
                case Graph graph: GraphFile.Check(graph, advice: true); break;
            }
    }

    private static void CheckScene(AssetFile file)
    {
        SceneObject[] roots;
        try { roots = SceneFiles.Build(file.Path); }
        catch (AuthoringException e)
        {
            AuthoredReader.Report(e);
            return;
        }
        // Asleep in a scene of its own, references from the root can be looked up.
        var scene = new Scene(file.Name, file.Path, -1);
        foreach (var root in roots) root.Transform.MoveToScene(scene);
        foreach (var root in roots)
        {
            foreach (var component in root.GetComponentsInChildren<Component>(includeInactive: true)) LateReference.ResolveAll(component);
            CheckMachines(root, inScene: true);
        }
    }

    private static void CheckMachines(SceneObject root, bool inScene)
    {
        foreach (var machine in root.GetComponentsInChildren<StateMachine>(includeInactive: true))
            if (machine.Graph is { } graph) GraphFile.Check(graph, advice: true, inScene ? machine.SceneObject : null);
    }
}
