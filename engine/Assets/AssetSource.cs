using System.Collections.Concurrent;

namespace Kelvo.Engine;

/// <summary>The resources folder, or a bundle: its files by path, and what has been read from them.</summary>
internal sealed class AssetSource
{
    private static readonly Lock Indexing = new();
    private static readonly object Gate = new();
    private static readonly Dictionary<int, Slot> WaitingFor = [];

    private readonly ConcurrentDictionary<(AssetFile, Type), Slot> slots = new();
    private readonly AssetSource? beyond;
    private readonly Func<AssetSource, IEnumerable<AssetFile>> list;
    private Dictionary<string, AssetFile[]>? files;

    /// <summary>What this source lacks is looked up <paramref name="beyond"/> it.</summary>
    public AssetSource(Func<AssetSource, IEnumerable<AssetFile>> list, AssetSource? beyond = null) => (this.list, this.beyond) = (list, beyond);

    public static IEnumerable<AssetFile> FilesIn(AssetSource source, string folder) =>
        !Directory.Exists(folder) ? [] : Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
            .Select(f => new AssetFile(source, Path.GetRelativePath(folder, f).Replace('\\', '/'), f, () => File.OpenRead(f)));

    public IEnumerable<AssetFile> Files => Index.Values.SelectMany(f => f);

    public object? Load(string path, Type type)
    {
        if (path.LastIndexOf(':') is > 0 and var colon && TypeRegistry.Component(path[(colon + 1)..]) is { } component)
            return Load(path[..colon], component);
        if (type.IsInterface || type.IsAssignableTo(typeof(Component)))
            return (Load(path, typeof(SceneObject)) as SceneObject)?.GetComponent(type);
        foreach (var file in Index.GetValueOrDefault(Clean(path), []))
            foreach (var kind in AssetKinds.For(file.Extension, type))
                if (Get(file, kind) is { } asset && type.IsInstanceOfType(asset)) return asset;
        return beyond?.Load(path, type);
    }

    /// <summary>Begins to read on other threads what a file names, since its builder will ask for most of it one after the other.</summary>
    public void Preload(YamlNode node)
    {
        foreach (var item in node.Items) Preload(item);
        foreach (var (_, value) in node.Entries) Preload(value);
        if (node.Text is { Length: > 0 } text) Preload(text.StartsWith("asset ", StringComparison.Ordinal) ? text[6..] : text);
    }

    private void Preload(string path)
    {
        if (!Index.TryGetValue(path, out var named)) beyond?.Preload(path);
        foreach (var file in named ?? [])
            if (AssetKinds.For(file.Extension, typeof(EngineObject)) is [var kind, ..] && slots.TryAdd((file, kind.Type), new()))
                Task.Run(() => Get(file, kind));
    }

    public void Publish(AssetFile file, EngineObject asset)
    {
        lock (Gate)
            foreach (var ((of, type), slot) in slots)
                if (of == file && type.IsInstanceOfType(asset) && slot.Owner == Environment.CurrentManagedThreadId) slot.Value = asset;
    }

    public void Unload(EngineObject asset)
    {
        foreach (var (key, slot) in slots)
            if (slot.Value == asset) slots.TryRemove(key, out _);
    }

    public IEnumerable<EngineObject> Loaded => slots.Values.Select(s => s.Value).OfType<EngineObject>();

    private Dictionary<string, AssetFile[]> Index
    {
        get
        {
            if (files is { } known) return known;
            lock (Indexing)
                return files ??= list(this).GroupBy(f => f.Path, StringComparer.OrdinalIgnoreCase)
                    .ToDictionary(g => g.Key, g => g.OrderBy(f => f.FullPath, StringComparer.Ordinal).ToArray(), StringComparer.OrdinalIgnoreCase);
        }
    }

    private static string Clean(string path) => path.Contains('\\') || path.StartsWith('/') || path.EndsWith('/') ? path.Replace('\\', '/').Trim('/') : path;

    /// <summary>Each file is read once, whoever asks first; others wait.</summary>
    private EngineObject? Get(AssetFile file, AssetKinds.Kind kind)
    {
        var slot = slots.GetOrAdd((file, kind.Type), static _ => new());
        if (slot is { Done: true } && (slot.Value is null || slot.Value)) return slot.Value;
        if (!Claim(slot)) return slot.Value;
        try { slot.Value = Read(file, kind); }
        finally
        {
            lock (Gate)
            {
                (slot.Done, slot.Owner) = (true, 0);
                Monitor.PulseAll(Gate);
            }
        }
        return slot.Value;
    }

    /// <summary>False when it is there already, as far as it can be: assets that refer to each other see each other half made.</summary>
    private static bool Claim(Slot slot)
    {
        var me = Environment.CurrentManagedThreadId;
        lock (Gate)
        {
            while (slot.Owner != 0)
            {
                if (WaitsFor(slot, me)) return false;
                WaitingFor[me] = slot;
                Monitor.Wait(Gate);
                WaitingFor.Remove(me);
            }
            if (slot is { Done: true } && (slot.Value is null || slot.Value)) return false;
            (slot.Owner, slot.Done, slot.Value) = (me, false, null);
            return true;
        }
    }

    private static bool WaitsFor(Slot slot, int thread)
    {
        for (var s = slot; s != null; s = WaitingFor.GetValueOrDefault(s.Owner))
            if (s.Owner == thread) return true;
        return false;
    }

    private static EngineObject? Read(AssetFile file, AssetKinds.Kind kind)
    {
        try
        {
            var asset = kind.Read(file);
            if (asset is { Name: "" }) asset.Name = file.Name;
            return asset;
        }
        catch (AuthoringException e) { EngineConsole.Error(e.Message); }
        catch (Exception e) { EngineConsole.Error($"{file}: {e.Message}"); }
        return null;
    }

    private sealed class Slot
    {
        public volatile EngineObject? Value;
        public volatile bool Done;

        /// <summary>The thread that reads the file.</summary>
        public int Owner;
    }
}
