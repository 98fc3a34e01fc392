using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

public static class MeshSizes
{
    /// <summary>The size of the mesh itself, unscaled; zero without a mesh.</summary>
    public static Vector3 MeshSize(this MeshFilter? filter) => filter && filter.SharedMesh is { } mesh ? mesh.Bounds.Size : Vector3.Zero;
}
