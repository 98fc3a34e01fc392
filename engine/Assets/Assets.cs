using System.Collections.Concurrent;

namespace Kelvo.Engine;

/// <summary>Authored things by path: below <c>resources</c>, without extension, upper and lower case alike.</summary>
public static class Assets
{
    private static readonly ConcurrentDictionary<(string path, Type kind), EngineObject?> Loaded = new();
    private static Dictionary<string, List<string>>? files;
    private static string? folder;

    static Assets()
    {
        Statics.OnReset(() =>
        {
            Loaded.Clear();
            (folder, files) = (null, null);
        });
        foreach (var text in (string[])[".txt", ".json", ".csv", ".xml"]) AssetKinds.Register(text, f => new TextAsset(f.Text()));
        AssetKinds.Register(".bytes", f => new BytesAsset(f.Bytes()));
    }

    /// <summary>The folder with scenes, resources and streaming: beside the program or above it, unless a test sets another.</summary>
    public static string Folder
    {
        get => folder ??= FindFolder();
        set
        {
            folder = value;
            files = null;
            Loaded.Clear();
        }
    }

    /// <summary>Missing or of another kind gives none. The same path gives the same object until it is unloaded.</summary>
    public static T? Load<T>(string path) where T : class => Load(path, typeof(T)) as T;

    public static object? Load(string path, Type kind)
    {
        if (!Files.TryGetValue(Key(path), out var candidates)) return null;
        foreach (var file in candidates)
            foreach (var reader in AssetKinds.For(AssetKinds.ExtensionOf(file), kind))
            {
                var asset = Loaded.GetOrAdd((file, reader.Type), _ => Read(file, reader));
                if (kind.IsInstanceOfType(asset)) return asset;
            }
        return null;
    }

    /// <summary>Those of a kind in a folder and below, in name order.</summary>
    public static T[] LoadAll<T>(string folder) where T : class
    {
        var start = Key(folder) is { Length: > 0 } key ? key + "/" : "";
        return [.. Files.Keys.Where(p => p.StartsWith(start, StringComparison.Ordinal)).Order(StringComparer.Ordinal).Select(Load<T>).OfType<T>()];
    }

    private static Dictionary<string, List<string>> Files => files ??= Index();

    private static string Key(string path) => path.Replace('\\', '/').Trim('/').ToLowerInvariant();

    private static string Resources => Path.Combine(Folder, "resources");

    private static EngineObject? Read(string file, AssetKinds.Kind kind)
    {
        var path = PathOf(file);
        try
        {
            var asset = kind.Read(new AssetFile(path, file));
            if (asset is { Name: "" }) asset.Name = path[(path.LastIndexOf('/') + 1)..];
            return asset;
        }
        catch (Exception e)
        {
            EngineConsole.Error($"{file}: {e.Message}");
            return null;
        }
    }

    private static string PathOf(string file)
    {
        var path = Path.GetRelativePath(Resources, file).Replace('\\', '/');
        return path[..^AssetKinds.ExtensionOf(file).Length];
    }

    private static Dictionary<string, List<string>> Index()
    {
        var index = new Dictionary<string, List<string>>();
        if (!Directory.Exists(Resources)) return index;
        foreach (var file in Directory.EnumerateFiles(Resources, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var key = Key(PathOf(file));
            if (!index.TryGetValue(key, out var same)) index[key] = same = [];
            same.Add(file);
        }
        return index;
    }

    private static string FindFolder()
    {
        for (var at = AppContext.BaseDirectory; at != null; at = Path.GetDirectoryName(at))
            if (Directory.Exists(Path.Combine(at, "assets", "resources"))) return Path.Combine(at, "assets");
        return Path.Combine(AppContext.BaseDirectory, "assets");
    }
}
