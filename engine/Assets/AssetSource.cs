using System.Collections.Concurrent;
using System.Text;

namespace Kelvo.Engine;

/// <summary>Finds the files of the resources folder, or of one bundle, by their paths.</summary>
internal sealed class AssetSource
{
    /// <summary>The reads on other threads, oldest first. Several threads use the queue, so each use locks it.</summary>
    private static readonly Queue<Task> Preloads = [];

    private readonly ConcurrentDictionary<string, string[]> pathsByStart = new();
    private readonly Lock indexing = new();
    private readonly AssetSource? fallback;
    private readonly Func<AssetSource, IEnumerable<AssetFile>> list;
    private Dictionary<string, AssetFile[]>? files;

    /// <summary>Assets that are missing in this source are looked up in the <paramref name="fallback"/>.</summary>
    public AssetSource(Func<AssetSource, IEnumerable<AssetFile>> list, AssetSource? fallback = null)
    {
        this.list = list;
        this.fallback = fallback;
    }

    public static IEnumerable<AssetFile> FilesIn(AssetSource source, string folder)
    {
        if (!Directory.Exists(folder)) return [];
        var paths = Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories);
        return paths.Select(path => FileOnDisk(source, Path.GetRelativePath(folder, path).Replace('\\', '/'), path));
    }

    public static AssetFile FileOnDisk(AssetSource source, string relativePath, string fullPath) =>
        new(source, relativePath, fullPath, () => File.ReadAllBytes(fullPath), () => new FileInfo(fullPath).Length);

    /// <summary>The given files, and the generated files that belong to them (see <see cref="AssetKinds.Derive"/>).</summary>
    public static IEnumerable<AssetFile> WithDerived(AssetSource source, IEnumerable<AssetFile> files)
    {
        var written = files.ToList();
        var fullNames = written.Select(f => f.Path + f.Extension).ToHashSet(StringComparer.OrdinalIgnoreCase);
        foreach (var file in written) yield return file;
        foreach (var origin in written)
            foreach (var (fullName, text) in AssetKinds.DerivedFrom(origin))
                if (fullNames.Add(fullName)) yield return Derived(source, fullName, origin.FullPath, Encoding.UTF8.GetBytes(text));
    }

    public IEnumerable<AssetFile> Files => Index.Values.SelectMany(f => f);

    // Each file has its slots in a concurrent dictionary. The property Values of such a dictionary locks and copies it, and Select does
    // not.
    public IEnumerable<AssetSlot> Slots => Files.SelectMany(static f => f.Slots).Select(static slot => slot.Value);

    /// <summary>All paths that begin with this text, in alphabetical order.</summary>
    public string[] PathsFrom(string start) => pathsByStart.GetOrAdd(start, FindPathsFrom);

    /// <summary>A path such as "Menus/Shop:Button" means the component Button of the template Menus/Shop.</summary>
    public object? Load(string path, Type type)
    {
        var colon = path.LastIndexOf(':');
        if (colon > 0 && TypeRegistry.Component(path[(colon + 1)..]) is { } component) return Load(path[..colon], component);
        if (type.IsInterface || type.IsAssignableTo(typeof(Component)))
            return (Load(path, typeof(SceneObject)) as SceneObject)?.GetComponent(type);
        if (Index.TryGetValue(Clean(path), out var named))
            foreach (var file in named)
                foreach (var kind in AssetKinds.For(file.Extension, type))
                    if (file.Get(kind) is { } asset && type.IsInstanceOfType(asset)) return asset;
        return fallback?.Load(path, type);
    }

    /// <summary>Returns true when a file at this path could not be read. The error has been reported then.</summary>
    public bool IsBroken(string path)
    {
        if (!Index.TryGetValue(Clean(path), out var named)) return fallback?.IsBroken(path) ?? false;
        return Array.Exists(named, static f => f.Slots.Any(static slot => slot.Value.Failed));
    }

    /// <summary>Begins to read all assets that a file names, on several threads at once. The file will need most of them soon.</summary>
    public void Preload(YamlNode node)
    {
        foreach (var item in node.Items) Preload(item);
        foreach (var (_, value) in node.Entries) Preload(value);
        if (node.Text is not { Length: > 0 } text) return;
        var isMarked = text.StartsWith(AuthoredReader.AssetMark, StringComparison.Ordinal);
        var path = isMarked ? text[AuthoredReader.AssetMark.Length..] : text;

        // Any text may be the path of an asset. If it is something else, Preload finds no file and does nothing.
        Preload(path);
    }

    public void Preload(string path)
    {
        // Load would clean the path first. Here "/Camera" may be an object of the scene, and must not match the asset "Camera".
        if (!Index.TryGetValue(path, out var named))
        {
            fallback?.Preload(path);
            return;
        }
        foreach (var file in named)
        {
            if (file.IsInUse || AssetKinds.For(file.Extension, typeof(EngineObject)) is not [var kind, ..]) continue;
            AddPreload(Task.Run(() => { file.Get(kind); }));
        }
    }

    /// <summary>Makes a reset wait for a task that reads assets on another thread. The task may fail.</summary>
    public static void FinishBeforeReset(Task work) => AddPreload(EndOf(work));

    /// <summary>Waits for all reads on other threads. A reset needs this, so that no old read goes on in the next game.</summary>
    public static void FinishPreloads()
    {
        while (TakePreload() is { } task) task.Wait();
    }

    /// <summary>This task ends together with the work, and never fails.</summary>
    private static async Task EndOf(Task work) => await work.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);

    private static void AddPreload(Task task)
    {
        lock (Preloads)
        {
            while (Preloads.TryPeek(out var oldest) && oldest.IsCompleted) Preloads.Dequeue();
            Preloads.Enqueue(task);
        }
    }

    private static Task? TakePreload()
    {
        lock (Preloads) return Preloads.TryDequeue(out var task) ? task : null;
    }

    private string[] FindPathsFrom(string start)
    {
        var paths = Index.Keys.Where(path => path.StartsWith(start, StringComparison.OrdinalIgnoreCase));
        return [.. paths.Order(StringComparer.OrdinalIgnoreCase)];
    }

    private static AssetFile Derived(AssetSource source, string path, string origin, byte[] content) =>
        new(source, path, origin, () => content, () => content.Length);

    private Dictionary<string, AssetFile[]> Index
    {
        get
        {
            if (files is { } known) return known;
            lock (indexing) return files ??= BuildIndex();
        }
    }

    private Dictionary<string, AssetFile[]> BuildIndex()
    {
        Dictionary<string, AssetFile[]> index = new(StringComparer.OrdinalIgnoreCase);
        foreach (var sharing in list(this).GroupBy(f => f.Path, StringComparer.OrdinalIgnoreCase))
            index[sharing.Key] = [.. sharing.OrderBy(f => f.FullPath, StringComparer.Ordinal)];
        return index;
    }

    private static string Clean(string path) =>
        path.Contains('\\') || path.StartsWith('/') || path.EndsWith('/') ? path.Replace('\\', '/').Trim('/') : path;
}
