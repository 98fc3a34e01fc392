using System.Collections.Concurrent;

namespace Kelvo.Engine;

/// <summary>
/// Holds authored settings: one shared object per path. Changes that code makes last until the process ends and are never written back.
/// </summary>
public abstract class DataAsset : EngineObject
{
    private static readonly ConcurrentDictionary<(Type, string), DataAsset> Made = new();

    static DataAsset() => Statics.OnReset(Made.Clear);

    /// <summary>Where the file is missing, all callers share one object with the defaults of the code.</summary>
    public static T LoadOrNew<T>(string path) where T : DataAsset, new()
    {
        if (Assets.Load<T>(path) is { } authored) return authored;
        var key = (typeof(T), path.ToLowerInvariant());
        return (T)Made.GetOrAdd(key, _ => new T { Name = path.Split('/')[^1] });
    }

    /// <summary>The file names the class as <c>type</c>, and sets its fields beside that.</summary>
    internal static DataAsset Read(AssetFile file)
    {
        var node = file.Yaml();
        var name = node["type"] ?? throw node.Error("\"type\" is missing: the class of the data");
        var reader = AuthoredReader.ForAsset();
        var asset = file.Publish((DataAsset)reader.Make(name, null, typeof(DataAsset)));
        asset.Name = file.Name;
        if (asset is IAuthored own) own.ReadFrom(node, reader);
        else reader.FillFields(asset, node, "type");
        // The hooks of the records inside come first.
        reader.RunHooks();
        (asset as IStoreHooks)?.AfterLoading();
        return asset;
    }
}
