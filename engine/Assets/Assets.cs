namespace Kelvo.Engine;

/// <summary>
/// Loads assets by path. A path starts below <c>resources</c>, or with <c>Games/NAME/</c> for the files of one game. It has no extension,
/// and upper and lower case do not matter.
/// </summary>
public static class Assets
{
    private static AssetSource? resources;
    private static string? folder;

    static Assets() => Statics.OnReset(() =>
    {
        AssetSource.FinishPreloads();
        folder = null;
        resources = null;
    });

    /// <summary>
    /// The folder that holds scenes, resources and streaming. It is looked for beside the program and then in the folders above it.
    /// </summary>
    public static string Folder
    {
        get => folder ??= FindFolder();
        set
        {
            folder = Path.GetFullPath(value);
            resources = null;
            SceneFiles.Reset();
        }
    }

    /// <summary>
    /// Returns null when the asset is missing or has another type. A path always gives the same object until the asset is unloaded.
    /// </summary>
    public static T? Load<T>(string path) where T : class => Load(path, typeof(T)) as T;
    public static object? Load(string path, Type kind) => Resources.Load(path, kind);

    /// <summary>Returns true when a file at this path could not be read. The error has been reported then.</summary>
    internal static bool IsBroken(string path) => Resources.IsBroken(path);

    /// <summary>Begins to read assets on other threads, so that a later Load finds them ready.</summary>
    public static void Preload(params string[] paths)
    {
        var source = Resources;
        AssetSource.FinishBeforeReset(Task.Run(() => Array.ForEach(paths, source.Preload)));
    }

    /// <summary>
    /// Reads assets on several threads and waits for them. The picture freezes meanwhile, so call this while a fader hides the screen.
    /// </summary>
    public static void PreloadNow(params string[] paths)
    {
        Preload(paths);
        AssetSource.FinishPreloads();
    }

    /// <summary>The assets of a type in a folder and the folders below it, in alphabetical order.</summary>
    public static T[] LoadAll<T>(string folder) where T : class => [.. PathsIn(folder).Select(Load<T>).OfType<T>()];

    /// <summary>The paths in a folder and the folders below it, in alphabetical order. No file is read.</summary>
    public static string[] PathsIn(string folder)
    {
        var name = folder.Trim('/');
        var start = name == "" ? "" : name + "/";
        // The source keeps its own list, so the caller gets a copy.
        return [.. Resources.PathsFrom(start)];
    }

    /// <summary>The next Load reads the file again. Code that still holds the old object can go on using it.</summary>
    public static void Unload(EngineObject asset)
    {
        foreach (var file in Resources.Files)
            foreach (var (type, slot) in file.Slots)
                if (slot.Value == asset) file.Slots.TryRemove(type, out _);
    }

    /// <summary>Lets the garbage collector free assets that are no longer used.</summary>
    public static void UnloadUnused()
    {
        foreach (var slot in Resources.Slots) slot.LetGo();
        foreach (var clip in LiveObjects.Of<AudioClip>()) clip.DropUnusedSamples();
        // The collector does not see native memory, which is most of what assets use, so it would not run by itself.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    /// <summary>
    /// The full path of a file below <c>streaming</c>, or null when the file is missing or the name leads out of the folder.
    /// </summary>
    public static string? StreamingFile(string name) =>
        SafePath.Below(Folders.Streaming, name) is { } path && File.Exists(path) ? path : null;

    internal static AssetSource Resources
    {
        get
        {
            if (resources is { } known) return known;
            // Several threads may make a source at the same time. All of them then use the one that was stored first.
            var made = new AssetSource(FilesOf);
            return Interlocked.CompareExchange(ref resources, made, null) ?? made;
        }
    }

    /// <summary>An authored file outside resources and scenes.</summary>
    internal static AssetFile FileAt(string path) => AssetSource.FileOnDisk(Resources, Path.GetFileName(path), path);

    /// <summary>The name of a file in messages, as in "assets/resources/Menus/Shop.yaml".</summary>
    internal static string Shorten(string path) =>
        path.StartsWith(Folder, StringComparison.Ordinal)
            ? Path.GetRelativePath(Path.GetDirectoryName(Folder) ?? Folder, path).Replace('\\', '/')
            : path;

    private static IEnumerable<AssetFile> FilesOf(AssetSource source)
    {
        var shared = AssetSource.FilesIn(source, Path.Combine(Folder, "resources"));
        return AssetSource.WithDerived(source, shared.Concat(GameFolders.AssetsOf(source)));
    }

    private static string FindFolder()
    {
        for (var at = AppContext.BaseDirectory; at != null; at = Path.GetDirectoryName(at))
            if (Directory.Exists(Path.Combine(at, "assets", "resources"))) return Path.Combine(at, "assets");
        return Path.Combine(AppContext.BaseDirectory, "assets");
    }
}
