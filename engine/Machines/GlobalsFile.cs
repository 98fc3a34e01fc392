namespace Kelvo.Engine;

/// <summary>
/// Reads the global variables from the shared <c>globals.yaml</c> and from the files of the games. The files declare them like the
/// variables of a graph.
/// </summary>
internal static class GlobalsFile
{
    public static IEnumerable<AssetFile> All
    {
        get
        {
            var shared = Path.Combine(Assets.Folder, "globals.yaml");
            return GameFolders.GlobalsFiles.Prepend(shared).Where(File.Exists).Select(Assets.FileAt);
        }
    }

    public static Dictionary<string, Variable> Read()
    {
        // GraphFile reads variables into a graph. This graph has no states and only collects them.
        var graph = new Graph();
        foreach (var file in All)
        {
            try { Add(graph, file.Yaml()); }
            catch (AuthoringException e) { AuthoredReader.Report(e); }
        }
        return graph.MakeVariables(AuthoredReader.ForAsset());
    }

    private static void Add(Graph graph, YamlNode map)
    {
        foreach (var (name, _) in map.Entries)
            if (graph.Variables.ContainsKey(name.Text!)) AuthoredReader.Report(name.Error($"another file declares \"{name}\" too"));
        GraphFile.ReadVariables(graph, map);
    }
}
