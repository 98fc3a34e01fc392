namespace Kelvo.Engine;

/// <summary>Holds what colliders know of the picture or mesh on their object.</summary>
internal static class MeshBox
{
    public static Mesh? MeshOf(SceneObject o) => o.GetComponent<MeshFilter>()?.SharedMesh;

    public static Bounds? Of(SceneObject o)
    {
        if (o.GetComponent<SpriteRenderer>() is { Sprite: not null } sprite) return new(sprite.Box.Center, sprite.Box.Size);
        return MeshOf(o)?.Bounds;
    }

    /// <summary>The picture's opaque outline in mesh units, when it has one.</summary>
    public static Vector2[]? OutlineOf(SceneObject o)
    {
        if (o.GetComponent<SpriteRenderer>() is { Sprite: not null } sprite) return sprite.Outline;
        if (Of(o) is not { } box) return null;
        if (o.GetComponent<MeshRenderer>()?.SharedMaterial?.MainTexture is not { Readable: true } picture) return null;
        if (picture.Outline.Length == 0) return null;
        return Array.ConvertAll(picture.Outline, p => (Vector2)box.Min + Vector2.Scale(p, box.Size));
    }
}
