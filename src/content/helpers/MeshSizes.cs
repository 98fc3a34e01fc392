using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

public static class MeshSizes
{
    /// <summary>Of the mesh itself, unscaled; zero without one.</summary>
    public static Vector3 MeshSize(this MeshFilter? filter) => filter && filter.SharedMesh is { } mesh ? mesh.Bounds.Size : Vector3.Zero;
}
