namespace Kelvo.Engine;

/// <summary>Finds the authored scene files, and builds the objects of a scene. The objects do not wake here.</summary>
internal static class SceneFiles
{
    private static AssetSource? files;

    static SceneFiles() => Statics.OnReset(Reset);

    /// <summary>The folder is read again when a scene file is needed the next time.</summary>
    public static void Reset() => files = null;

    public static string NameOf(string path)
    {
        var name = path[(path.LastIndexOf('/') + 1)..];
        var dot = name.LastIndexOf('.');
        return dot > 0 ? name[..dot] : name;
    }

    /// <summary>
    /// Returns the path that the build list has for a scene. When the scene is not in the list, returns the path of its file. Returns null
    /// when the scene has no file.
    /// </summary>
    public static string? Find(string nameOrPath)
    {
        var name = NameOf(nameOrPath);
        if (FileOf(name) is not { } file) return null;
        var listed = Scenes.BuildList.FirstOrDefault(p => NameOf(p).Equals(name, StringComparison.OrdinalIgnoreCase));
        return listed ?? file.Path;
    }

    public static SceneObject[] Build(string path)
    {
        var file = FileOf(NameOf(path)) ?? throw new FileNotFoundException($"There is no scene \"{path}\"");
        EngineObject.Loading = true;
        try { return ObjectBuilder.Scene(file.YamlWithAssets()); }
        finally { EngineObject.Loading = false; }
    }

    public static Task<SceneObject[]> Prepare(string path)
    {
        var build = Task.Run(() => Build(path));
        AssetSource.FinishBeforeReset(build);
        return build;
    }

    public static IEnumerable<AssetFile> All => Files.Files;

    /// <summary>Reads <c>scenes.yaml</c>, a list of scene paths. The place of a scene in this list is its build index.</summary>
    public static List<string> BuildList()
    {
        var path = Path.Combine(Assets.Folder, "scenes.yaml");
        if (!File.Exists(path)) return [];
        try { return AuthoredReader.ForAsset().Read<List<string>>(Assets.FileAt(path).Yaml()) ?? []; }
        catch (AuthoringException e)
        {
            AuthoredReader.Report(e);
            return [];
        }
    }

    private static AssetSource Files
    {
        get
        {
            // Several threads may come here at the same time, and all of them must get the same source.
            if (files == null) Interlocked.CompareExchange(ref files, new(static _ => GameFolders.SceneFiles()), null);
            return files;
        }
    }

    private static AssetFile? FileOf(string name) =>
        Files.Files.FirstOrDefault(f => f.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
}
