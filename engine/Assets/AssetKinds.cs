using System.Collections.Concurrent;

namespace Kelvo.Engine;

/// <summary>
/// The readers that make assets of files, by extension. This class registers the readers for general files. Module initialisers register
/// all others, each beside its reader.
/// </summary>
public static class AssetKinds
{
    internal sealed record Kind(string Extension, Type Type, Func<AssetFile, EngineObject?> Read);

    private static readonly List<Kind> Kinds = [];
    private static readonly ConcurrentDictionary<(string extension, Type wanted), Kind[]> Readers = new();
    private static readonly HashSet<Type> Optional = [];
    private static readonly List<(string folder, Func<string, (string path, string text)[]> make)> Derivations = [];

    static AssetKinds()
    {
        foreach (var extension in (string[])[".txt", ".json", ".csv", ".xml"]) Register(extension, f => new TextAsset(f.Text()));
        Register(".bytes", f => new BytesAsset(f.Bytes()));
        Register(".yaml", ObjectBuilder.Template);
        Register(".data.yaml", DataAsset.Read);
        Register(".material.yaml", MaterialFile.Read);
        Register(".mesh.yaml", MeshFile.Read);
    }

    /// <summary>
    /// <paramref name="extension"/> as in ".ogg" or ".clip.yaml". Several types may read one extension: a picture is a texture and a quad.
    /// The reader may run on any thread. When the reader gives the asset no name, the asset is named after its file. A file that names a
    /// missing asset is an error, unless assets of this type <paramref name="mayBeMissing"/>.
    /// </summary>
    public static void Register<T>(string extension, Func<AssetFile, T?> read, bool mayBeMissing = false) where T : EngineObject
    {
        lock (Kinds)
        {
            Kinds.Add(new(extension.ToLowerInvariant(), typeof(T), read));
            Readers.Clear();
            if (mayBeMissing) Optional.Add(typeof(T));
        }
    }

    /// <summary>
    /// Adds generated files. For each file in <paramref name="folder"/>, which ends with a slash, <paramref name="make"/> gets the name of
    /// the file and returns the generated ones. Where a real file has the same path, the real file is used.
    /// </summary>
    public static void Derive(string folder, Func<string, (string path, string text)[]> make)
    {
        lock (Kinds) Derivations.Add((folder, make));
    }

    internal static (string path, string text)[] DerivedFrom(AssetFile file)
    {
        var folder = file.Path[..^file.Name.Length];
        lock (Kinds) return [.. Derivations.Where(d => d.folder == folder).SelectMany(d => d.make(file.Name))];
    }

    internal static bool MayBeMissing(Type type)
    {
        lock (Kinds) return Optional.Contains(type);
    }

    /// <summary>
    /// The readers of an extension that can give the wanted type. Readers that are registered for exactly this type come first.
    /// </summary>
    internal static Kind[] For(string extension, Type wanted) =>
        Readers.TryGetValue((extension, wanted), out var known) ? known : FindReaders(extension, wanted);

    private static Kind[] FindReaders(string extension, Type wanted)
    {
        lock (Kinds)
        {
            var fitting = Kinds.Where(k => k.Extension == extension && MayGive(k.Type, wanted));
            Kind[] readers = [.. fitting.OrderByDescending(k => k.Type == wanted)];
            Readers[(extension, wanted)] = readers;
            return readers;
        }
    }

    /// <summary>A reader that is registered for a base class may give the wanted class too.</summary>
    private static bool MayGive(Type read, Type wanted) => read.IsAssignableTo(wanted) || wanted.IsAssignableTo(read);

    /// <summary>
    /// The longest registered extension that fits the file name. When none fits, the result is everything from the last dot on.
    /// </summary>
    internal static string ExtensionOf(string file)
    {
        var name = Path.GetFileName(file.AsSpan());
        var longest = "";
        lock (Kinds)
            foreach (var kind in Kinds)
                if (kind.Extension.Length > longest.Length && name.EndsWith(kind.Extension, StringComparison.OrdinalIgnoreCase))
                    longest = kind.Extension;
        return longest != "" ? longest : Path.GetExtension(name).ToString().ToLowerInvariant();
    }
}
