namespace Kelvo.Engine;

/// <summary>Finds authored things by path: below <c>resources</c> or a game's folder, without extension, in upper or lower case.</summary>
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

    /// <summary>The folder with scenes, resources and streaming: beside the program or above it, unless a test sets another.</summary>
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

    /// <summary>Returns null when it is missing or of another type. The same path gives the same object until it is unloaded.</summary>
    public static T? Load<T>(string path) where T : class => Load(path, typeof(T)) as T;
    public static object? Load(string path, Type kind) => Resources.Load(path, kind);

    /// <summary>There is such a file, but it could not be read, which the console has told.</summary>
    internal static bool IsBroken(string path) => Resources.IsBroken(path);

    /// <summary>Reads on other threads what will be asked for soon.</summary>
    public static void Preload(params string[] paths)
    {
        var source = Resources;
        AssetSource.FinishBeforeReset(Task.Run(() => Array.ForEach(paths, source.Preload)));
    }

    /// <summary>Reads on all threads and waits until that is done. Call it while a fader hides the screen.</summary>
    public static void PreloadNow(params string[] paths)
    {
        Preload(paths);
        AssetSource.FinishPreloads();
    }

    /// <summary>The assets of a kind in a folder and below, in name order.</summary>
    public static T[] LoadAll<T>(string folder) where T : class => [.. PathsIn(folder).Select(Load<T>).OfType<T>()];

    /// <summary>The paths in a folder and below, in name order; nothing is read.</summary>
    public static string[] PathsIn(string folder)
    {
        var name = folder.Trim('/');
        var start = name == "" ? "" : name + "/";
        // The source keeps its own list, so the caller gets a copy.
        return [.. Resources.PathsFrom(start)];
    }

    /// <summary>The next load reads the file anew; whoever holds the old object keeps it.</summary>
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
        foreach (var clip in LiveObjects.Of<AudioClip>()) clip.DropSamples();
        // Most of the assets' memory is native, so the collector would see no reason to run.
        GC.Collect(2, GCCollectionMode.Forced, blocking: false);
    }

    /// <summary>A read-only file below <c>streaming</c>; null when it is missing or the name leads out of there.</summary>
    public static string? StreamingFile(string name) =>
        SafePath.Below(Folders.Streaming, name) is { } path && File.Exists(path) ? path : null;

    internal static AssetSource Resources
    {
        get
        {
            if (resources is { } known) return known;
            // Several threads may get here at the same time, and one may be changing the folder.
            var made = new AssetSource(FilesOf);
            return Interlocked.CompareExchange(ref resources, made, null) ?? made;
        }
    }

    /// <summary>A single authored file outside resources and scenes.</summary>
    internal static AssetFile FileAt(string path) => AssetSource.FileOnDisk(Resources, Path.GetFileName(path), path);

    /// <summary>The name of a file in messages.</summary>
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
