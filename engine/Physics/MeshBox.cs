namespace Kelvo.Engine;

/// <summary>Finds the box and the outline of the picture or mesh on an object, so that a collider can take its size from them.</summary>
internal static class MeshBox
{
    /// <summary>The mesh that the object shows. A mesh with bones counts as it is while it is not bent.</summary>
    public static Mesh? MeshOf(SceneObject o)
    {
        if (o.GetComponent<MeshFilter>() is { } filter) return filter.SharedMesh;
        if (o.GetComponent<SkinnedMeshRenderer>() is { } skinned) return skinned.SharedMesh;
        // Files are read on other threads, which must not lay out texts. Objects enter a scene only after that.
        return o.Scene == null ? null : o.GetComponent<Graphic>()?.FreshMesh;
    }

    public static Bounds? Of(SceneObject o)
    {
        if (o.GetComponent<SpriteRenderer>() is { Sprite: not null } sprite) return new(sprite.Box.Center, sprite.Box.Size);
        return MeshOf(o)?.Bounds;
    }

    /// <summary>The object's own box or, if it shows nothing itself, the box around its active children.</summary>
    public static Bounds? WithChildren(SceneObject o)
    {
        if (Of(o) is { } own) return own;
        Bounds? all = null;
        foreach (var child in o.Transform.ChildList)
        {
            if (!child.SceneObject.ActiveSelf) continue;
            if (WithChildren(child.SceneObject) is not { } box) continue;
            var whole = box.Transformed(Matrix4.TRS(child.LocalPosition, child.LocalRotation, child.LocalScale));
            if (all is { } others) whole.Encapsulate(others);
            all = whole;
        }
        return all;
    }

    /// <summary>
    /// The outline around the opaque part of the object's picture, in local space. Without a picture it is null.
    /// </summary>
    public static Vector2[]? OutlineOf(SceneObject o)
    {
        if (o.GetComponent<SpriteRenderer>() is { Sprite: not null } sprite) return sprite.Outline;
        if (Of(o) is not { } box) return null;
        if (o.GetComponent<MeshRenderer>()?.SharedMaterial?.MainTexture is not { } picture) return null;
        if (picture.Outline.Length == 0) return null;
        // The points of the picture's outline go from 0 to 1 across the picture.
        return Array.ConvertAll(picture.Outline, p => (Vector2)box.Min + Vector2.Scale(p, box.Size));
    }
}
