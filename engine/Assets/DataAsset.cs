using System.Collections.Concurrent;

namespace Kelvo.Engine;

/// <summary>
/// Holds authored settings. All code shares one object for each path. When code changes the object, the file stays as it is.
/// </summary>
public abstract class DataAsset : EngineObject
{
    private static readonly ConcurrentDictionary<(Type, string), DataAsset> Made = new();

    static DataAsset() => Statics.OnReset(Made.Clear);

    /// <summary>When the file is missing, all callers share one object with the default values of the class.</summary>
    public static T LoadOrNew<T>(string path) where T : DataAsset, new()
    {
        if (Assets.Load<T>(path) is { } authored) return authored;
        var key = (typeof(T), path.ToLowerInvariant());
        return (T)Made.GetOrAdd(key, _ => new T { Name = path.Split('/')[^1] });
    }

    /// <summary>The entry <c>type</c> names the class. All other entries set its fields.</summary>
    internal static DataAsset Read(AssetFile file)
    {
        var node = file.Yaml();
        var name = node["type"] ?? throw node.Error("\"type\" is missing: the class of the data");
        var reader = AuthoredReader.ForAsset();
        // The asset is published before its fields are read, because assets in these fields may refer back to it.
        var asset = file.Publish((DataAsset)reader.Make(name, fields: null, typeof(DataAsset)));
        asset.Name = file.Name;
        if (asset is IAuthored own) own.ReadFrom(node, reader);
        else reader.FillFields(asset, node, "type");
        // Records inside the asset get their AfterLoading first, so that the asset finds them complete.
        reader.RunHooks();
        (asset as IStoreHooks)?.AfterLoading();
        return asset;
    }
}
