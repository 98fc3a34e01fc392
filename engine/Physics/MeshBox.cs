namespace Kelvo.Engine;

/// <summary>What colliders know of the picture or mesh on their object.</summary>
internal static class MeshBox
{
    public static Mesh? MeshOf(SceneObject o) => o.GetComponent<MeshFilter>()?.SharedMesh;

    public static Bounds? Of(SceneObject o) =>
        MeshOf(o)?.Bounds ?? (o.GetComponent<SpriteRenderer>() is { Sprite: not null } sprite ? new(sprite.Box.Center, sprite.Box.Size) : null);

    /// <summary>The picture's opaque outline in mesh units, when it has one.</summary>
    public static Vector2[]? OutlineOf(SceneObject o)
    {
        if (o.GetComponent<SpriteRenderer>() is { Sprite: not null } sprite) return sprite.Outline;
        // Only on a quad does the whole picture lie over the whole mesh.
        if (MeshOf(o) is not { VertexCount: 4, Bounds: var box }) return null;
        if (o.GetComponent<Renderer>()?.SharedMaterial?.MainTexture is not { Readable: true, Outline: { Length: > 2 } path }) return null;
        return [.. path.Select(p => new Vector2(box.Min.x + p.x * box.Size.x, box.Min.y + p.y * box.Size.y))];
    }
}
