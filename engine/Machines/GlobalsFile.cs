namespace Kelvo.Engine;

/// <summary>
/// Reads the global variables: the shared <c>globals.yaml</c> and those of the games declare them as a graph does its own.
/// </summary>
internal static class GlobalsFile
{
    public static Dictionary<string, Variable> Read()
    {
        var graph = new Graph();
        var shared = Path.Combine(Assets.Folder, "globals.yaml");
        foreach (var path in GameFolders.GlobalsFiles.Prepend(shared).Where(File.Exists))
        {
            try { Add(graph, Assets.FileAt(path).Yaml()); }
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
