using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote;

/// <summary>Names a bundle. Texts are never null, so a missing subpath equals an empty one.</summary>
public class BundleInfo(string? name, string? subpath) : IEquatable<BundleInfo>
{
    [Authored] private string name = name ?? "";
    [Authored] private string subpath = subpath ?? "";

    public BundleInfo() : this(null, null) { }

    public string Name { get => name; set => name = value ?? ""; }
    public string Subpath { get => subpath; set => subpath = value ?? ""; }

    public virtual bool Equals(BundleInfo? other) =>
        other != null && other.GetType() == GetType() && (name, subpath) == (other.name, other.subpath);
    public sealed override bool Equals(object? other) => Equals(other as BundleInfo);
    public override int GetHashCode() => HashCode.Combine(name, subpath);

    public string ToDebugStr(bool addFieldNames = false) =>
        addFieldNames ? $"Name: \"{name}\" Subpath: \"{subpath}\"" : $"{name} {subpath}";
}

/// <summary>One version of a bundle, with its hash and its check sum. The check sum 0 means that there is none.</summary>
public sealed class BundleVersion(string? name, string? subpath, string? hash, uint crc) : BundleInfo(name, subpath)
{
    [Authored] private string hash = hash ?? "";
    [Authored] private uint crc = crc;

    public BundleVersion() : this(null, null, null, 0) { }

    public string Hash { get => hash; set => hash = value ?? ""; }
    public uint CRC { get => crc; set => crc = value; }

    public Hash128 GetHash128() => Hash128.Parse(hash);

    public override bool Equals(BundleInfo? other) =>
        base.Equals(other) && other is BundleVersion version && (hash, crc) == (version.hash, version.crc);
    public override int GetHashCode() => HashCode.Combine(base.GetHashCode(), hash, crc);

    /// <summary>The call ToDebugStr() comes here. The call ToDebugStr(true) goes to the inherited method.</summary>
    public string ToDebugStr() => $"\"{Name}\" \"{Subpath}\" \"{hash}\" \"{crc}\"";
}
