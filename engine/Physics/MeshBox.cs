namespace Kelvo.Engine;

/// <summary>What colliders know of the picture or mesh on their object.</summary>
internal static class MeshBox
{
    public static Mesh? MeshOf(SceneObject o) => o.GetComponent<MeshFilter>()?.SharedMesh;

    public static Bounds? Of(SceneObject o) => MeshOf(o)?.Bounds;

    /// <summary>The picture's opaque outline in mesh units, when it has one.</summary>
    public static Vector2[]? OutlineOf(SceneObject o) => null;
}
