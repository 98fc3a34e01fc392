namespace Kelvo.Engine;

/// <summary>Who reads which files. Each owner of a kind registers it once, from a <see cref="Register{T}"/> call in its own folder.</summary>
public static class AssetKinds
{
    internal sealed record Kind(string Extension, Type Type, Func<AssetFile, EngineObject?> Read);

    private static readonly List<Kind> Kinds = [];

    /// <summary>
    /// <paramref name="extension"/> as in ".ogg" or ".clip.yaml". Several types may read one extension: a picture is a texture and a quad.
    /// The reader may run on any thread; the asset gets its name after it.
    /// </summary>
    public static void Register<T>(string extension, Func<AssetFile, T?> read) where T : EngineObject
    {
        lock (Kinds) Kinds.Add(new(extension.ToLowerInvariant(), typeof(T), read));
    }

    /// <summary>The readers of an extension that can give the wanted type, exact ones first.</summary>
    internal static Kind[] For(string extension, Type wanted)
    {
        lock (Kinds)
            return [.. Kinds.Where(k => k.Extension == extension && (k.Type.IsAssignableTo(wanted) || wanted.IsAssignableTo(k.Type)))
                .OrderBy(k => k.Type != wanted)];
    }

    /// <summary>The longest registered extension that the file name ends with, else the plain one.</summary>
    internal static string ExtensionOf(string file)
    {
        var name = Path.GetFileName(file).ToLowerInvariant();
        lock (Kinds)
            return Kinds.Select(k => k.Extension).Where(e => name.EndsWith(e, StringComparison.Ordinal)).MaxBy(e => e.Length)
                ?? Path.GetExtension(name);
    }
}

/// <summary>What a reader gets: one file of the assets, a bundle or a download.</summary>
public sealed class AssetFile(string path, string fullPath)
{
    /// <summary>As code and files name it: from the resources folder, without extension.</summary>
    public string Path => path;
    public string Name => path[(path.LastIndexOf('/') + 1)..];

    /// <summary>On disk, for readers that want to open it themselves, and for messages.</summary>
    public string FullPath => fullPath;
    public byte[] Bytes() => File.ReadAllBytes(fullPath);
    public string Text() => File.ReadAllText(fullPath);
}
