using Kelvo.Engine;

namespace Kelvo.ToolKit.Colouring;

/// <summary>
/// Names the asset that a picture was made from. The running game only keeps the stored name and never finds the asset, so setting GUID or
/// Asset has no effect.
/// </summary>
public sealed class AssetWeakref
{
    public string? guid;

    public string? GUID { get => guid; set { } }
    public EngineObject? Asset { get => null; set { } }
}

/// <summary>
/// Remembers what a source texture was like when a picture was made from it. The authoring tools have stored these records.
/// </summary>
public sealed class TextureAssetInfo() : IEquatable<TextureAssetInfo>
{
    public AssetWeakref? _tex;
    public string? _texID, _last_modified;
    public Vector2 _size;

    public TextureAssetInfo(Texture? texture) : this()
    {
        if (!texture) return;
        tex = texture;
        // Only the authoring tools find the texture's ID and size. In the running game, the ID stays null and the size stays zero.
        _texID = _tex?.GUID;
        _size = size;
    }

    /// <summary>
    /// Is always null in the running game, even right after it was set. The size of the texture is therefore always zero.
    /// </summary>
    public Texture? tex { get => (_tex ??= new()).Asset as Texture; set => (_tex ??= new()).Asset = value; }
    public Vector2 size => tex?.Size ?? default;

    /// <summary>
    /// Only useful for the authoring tools, which find the texture and compare it with the record. In the running game, this is true for
    /// every record that names an asset.
    /// </summary>
    public bool HasChanged => this != new TextureAssetInfo(tex);

    public static implicit operator TextureAssetInfo(Texture? texture) => new(texture);
    public static bool operator ==(TextureAssetInfo? a, TextureAssetInfo? b) => a?.Equals(b) ?? b is null;
    public static bool operator !=(TextureAssetInfo? a, TextureAssetInfo? b) => !(a == b);

    public bool Equals(TextureAssetInfo? other) =>
        other is not null && _tex?.GUID == other._tex?.GUID && _texID == other._texID && (_size - other._size).SqrMagnitude < 1e-10f;

    public override bool Equals(object? other) => Equals(other as TextureAssetInfo);

    public override int GetHashCode() =>
        unchecked(((_tex?.GUID?.GetHashCode() ?? 0) * 33 ^ (_texID?.GetHashCode() ?? 0)) * 33 ^ _size.GetHashCode());
}
