using System.Collections.Concurrent;

namespace Kelvo.Engine;

/// <summary>A file in the resources folder or in a bundle.</summary>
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

    /// <summary>The path that code and other files use for this file. It starts in the resources folder and has no extension.</summary>
    public string Path { get; }
    public string Name => Path[(Path.LastIndexOf('/') + 1)..];

    /// <summary>The extension in lower case. It can have two parts, as in ".clip.yaml".</summary>
    public string Extension { get; }

    /// <summary>The path for messages. A file in a packed bundle is not on disk under this path.</summary>
    public string FullPath { get; }

    /// <summary>The assets of this file that somebody has asked for, by type.</summary>
    internal ConcurrentDictionary<Type, AssetSlot> Slots { get; } = new();

    /// <summary>True when somebody has asked for an asset of this file, and the asset was not let go since.</summary>
    internal bool IsInUse => Slots.Any(static slot => !slot.Value.WasLetGo);

    internal EngineObject? Get(AssetKinds.Kind kind) => Slots.GetOrAdd(kind.Type, static _ => new()).Get(this, kind);

    /// <summary>The size in bytes. The file is not read or unpacked to find it.</summary>
    public long Size => size();

    public byte[] Bytes() => read();

    public string Text()
    {
        using var reader = new StreamReader(new MemoryStream(read()));
        return reader.ReadToEnd();
    }

    public YamlNode Yaml() => YamlNode.Parse(Text(), this);

    /// <summary>Parses the file. The assets that it names begin to load on other threads.</summary>
    internal YamlNode YamlWithAssets()
    {
        var node = Yaml();
        source.Preload(node);
        return node;
    }

    /// <summary>Makes an unfinished asset known, so that the assets that it names can refer back to it.</summary>
    public T Publish<T>(T asset) where T : EngineObject
    {
        foreach (var (type, slot) in Slots)
            if (slot.IsReadByThisThread && type.IsInstanceOfType(asset)) slot.Publish(asset);
        return asset;
    }

    /// <summary>Loads an asset that this file names. The bundle of this file is searched first.</summary>
    public object? Load(string path, Type type) => source.Load(path, type);
    internal bool IsBroken(string path) => source.IsBroken(path);

    /// <summary>The name for messages. It begins at the folder that holds the assets.</summary>
    public override string ToString() => Assets.Shorten(FullPath);
}
