namespace Kelvo.Engine;

/// <summary><c>globals.yaml</c> declares them as a graph does its variables.</summary>
internal static class GlobalsFile
{
    public static Dictionary<string, Variable> Read()
    {
        var path = Path.Combine(Assets.Folder, "globals.yaml");
        var graph = new Graph();
        if (File.Exists(path)) GraphFile.ReadVariables(graph, Assets.FileAt(path).Yaml());
        return graph.MakeVariables(AuthoredReader.ForAsset());
    }
}
