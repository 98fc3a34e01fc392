using System.Collections.Concurrent;
using System.Text;

namespace Kelvo.Engine;

/// <summary>The resources folder, or a bundle: its files by path.</summary>
internal sealed class AssetSource
{
    /// <summary>The background reads, oldest first. Several threads add to them, so it is locked for each use.</summary>
    private static readonly Queue<Task> Preloads = [];

    private readonly ConcurrentDictionary<string, string[]> listed = new();
    private readonly Lock indexing = new();
    private readonly AssetSource? beyond;
    private readonly Func<AssetSource, IEnumerable<AssetFile>> list;
    private Dictionary<string, AssetFile[]>? files;

    /// <summary>What this source lacks is looked up <paramref name="beyond"/> it.</summary>
    public AssetSource(Func<AssetSource, IEnumerable<AssetFile>> list, AssetSource? beyond = null)
    {
        this.list = list;
        this.beyond = beyond;
    }

    public static IEnumerable<AssetFile> FilesIn(AssetSource source, string folder)
    {
        if (!Directory.Exists(folder)) return [];
        var paths = Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories);
        return paths.Select(path => FileOnDisk(source, Path.GetRelativePath(folder, path).Replace('\\', '/'), path));
    }

    public static AssetFile FileOnDisk(AssetSource source, string relativePath, string fullPath) =>
        new(source, relativePath, fullPath, () => File.ReadAllBytes(fullPath), () => new FileInfo(fullPath).Length);

    /// <summary>The files, and those that are derived from them.</summary>
    public static IEnumerable<AssetFile> WithDerived(AssetSource source, IEnumerable<AssetFile> files)
    {
        var written = files.ToList();
        var taken = written.Select(f => f.Path + f.Extension).ToHashSet(StringComparer.OrdinalIgnoreCase);
        foreach (var file in written) yield return file;
        foreach (var origin in written)
            foreach (var (path, text) in AssetKinds.DerivedFrom(origin))
                if (taken.Add(path)) yield return Derived(source, path, origin.FullPath, Encoding.UTF8.GetBytes(text));
    }

    public IEnumerable<AssetFile> Files => Index.Values.SelectMany(f => f);
    // The property Values of a concurrent dictionary would lock it and copy its content, for every file.
    public IEnumerable<AssetSlot> Slots => Files.SelectMany(static f => f.Slots).Select(static slot => slot.Value);

    /// <summary>The paths that begin so, in name order.</summary>
    public string[] PathsFrom(string start) => listed.GetOrAdd(start, FindPathsFrom);

    /// <summary>"path:Type" asks for that component of the template at the path.</summary>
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
        return beyond?.Load(path, type);
    }

    /// <summary>Returns true when the files of that path cannot be read; the error has been reported.</summary>
    public bool IsBroken(string path)
    {
        if (!Index.TryGetValue(Clean(path), out var named)) return beyond?.IsBroken(path) ?? false;
        return Array.Exists(named, static f => f.Slots.Any(static slot => slot.Value.Failed));
    }

    /// <summary>Begins to read on other threads what a file names, since its builder will ask for most of it one after the other.</summary>
    public void Preload(YamlNode node)
    {
        foreach (var item in node.Items) Preload(item);
        foreach (var (_, value) in node.Entries) Preload(value);
        if (node.Text is not { Length: > 0 } text) return;
        var isMarked = text.StartsWith(AuthoredReader.AssetMark, StringComparison.Ordinal);
        var path = isMarked ? text[AuthoredReader.AssetMark.Length..] : text;
        Preload(path);
    }

    public void Preload(string path)
    {
        if (!Index.TryGetValue(path, out var named))
        {
            beyond?.Preload(path);
            return;
        }
        foreach (var file in named)
        {
            var isLoaded = file.Slots.Any(static slot => !slot.Value.WasLetGo);
            if (isLoaded || AssetKinds.For(file.Extension, typeof(EngineObject)) is not [var kind, ..]) continue;
            AddPreload(Task.Run(() => { file.Get(kind); }));
        }
    }

    /// <summary>
    /// Registers a task that reads assets on another thread, so that a reset waits for it. What is waited for is an empty task behind it,
    /// since that never throws.
    /// </summary>
    public static void FinishBeforeReset(Task work) => AddPreload(work.ContinueWith(static _ => { }, TaskScheduler.Default));

    /// <summary>Waits for all background reads, which would otherwise run into the next game after a reset.</summary>
    public static void FinishPreloads()
    {
        while (TakePreload() is { } task) task.Wait();
    }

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
