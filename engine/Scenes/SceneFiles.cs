namespace Kelvo.Engine;

/// <summary>Turns authored scene files into object trees that do not wake yet.</summary>
internal static class SceneFiles
{
    private static AssetSource? files;

    static SceneFiles() => Statics.OnReset(() => files = null);

    /// <summary>Forgets what it knows of the folder.</summary>
    public static void Reset() => files = null;

    public static string NameOf(string path)
    {
        var name = path[(path.LastIndexOf('/') + 1)..];
        var dot = name.LastIndexOf('.');
        return dot > 0 ? name[..dot] : name;
    }

    /// <summary>The build list's path of a scene, else its own; null when there is no such file.</summary>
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

    /// <summary>The scenes in the order of their indices: a list of paths in <c>scenes.yaml</c>.</summary>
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
            // Scenes are also prepared on other threads, and all must share one source.
            if (files == null) Interlocked.CompareExchange(ref files, new(static _ => GameFolders.SceneFiles()), null);
            return files;
        }
    }

    private static AssetFile? FileOf(string name) =>
        Files.Files.FirstOrDefault(f => f.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
}
