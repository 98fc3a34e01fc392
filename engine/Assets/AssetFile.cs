using System.Collections.Concurrent;

namespace Kelvo.Engine;

/// <summary>One file of the assets or of a bundle, as readers get it.</summary>
public sealed class AssetFile
{
    private readonly Func<byte[]> read;
    private readonly Func<long> size;
    private readonly AssetSource source;

    internal AssetFile(AssetSource source, string relativePath, string fullPath, Func<byte[]> read, Func<long> size)
    {
        this.source = source;
        this.read = read;
        this.size = size;
        FullPath = fullPath;
        Extension = AssetKinds.ExtensionOf(relativePath);
        Path = relativePath[..^Extension.Length];
    }

    /// <summary>The path by which code and files name it: from the resources folder, without extension.</summary>
    public string Path { get; }
    public string Name => Path[(Path.LastIndexOf('/') + 1)..];

    /// <summary>The extension in lower case, as its kind is registered: ".clip.yaml".</summary>
    public string Extension { get; }

    /// <summary>The path in messages; inside a packed bundle there is no such file on disk.</summary>
    public string FullPath { get; }

    /// <summary>The assets that have been read from it, by type.</summary>
    internal ConcurrentDictionary<Type, AssetSlot> Slots { get; } = new();

    internal EngineObject? Get(AssetKinds.Kind kind) => Slots.GetOrAdd(kind.Type, static _ => new()).Get(this, kind);

    /// <summary>The size in bytes, known before anything is read or unpacked.</summary>
    public long Size => size();

    public byte[] Bytes() => read();

    public string Text()
    {
        using var reader = new StreamReader(new MemoryStream(read()));
        return reader.ReadToEnd();
    }

    public YamlNode Yaml() => YamlNode.Parse(Text(), this);

    /// <summary>The parsed file; the assets that it names begin to load on other threads.</summary>
    internal YamlNode YamlWithAssets()
    {
        var node = Yaml();
        source.Preload(node);
        return node;
    }

    /// <summary>Makes the asset known before it is complete, so that what it refers to can refer back to it.</summary>
    public T Publish<T>(T asset) where T : EngineObject
    {
        foreach (var (type, slot) in Slots)
            if (type.IsInstanceOfType(asset)) slot.Publish(asset);
        return asset;
    }

    /// <summary>Loads another asset that this one names, from the same bundle first.</summary>
    public object? Load(string path, Type type) => source.Load(path, type);
    internal bool IsBroken(string path) => source.IsBroken(path);

    /// <summary>The name in messages, which begins at the folder that holds the assets.</summary>
    public override string ToString() => Assets.Shorten(FullPath);
}
