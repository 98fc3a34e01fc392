/*
 * Finds the filter beside the renderer and keeps it until it is no longer alive, while the
 * filter's shared mesh is read anew for each drawing or bounds request.
 */
namespace Kelvo.Engine;

/// <summary>Draws the mesh of the <see cref="MeshFilter"/> beside it.</summary>
public sealed class MeshRenderer : Renderer
{
    private MeshFilter? filter;
    private WorldBox box;

    internal override Mesh? DrawnMesh => Filter?.SharedMesh is { Alive: true } mesh ? mesh : null;

    public override Bounds Bounds => box.Of(DrawnMesh, Transform);

    private MeshFilter? Filter
    {
        get
        {
            if (filter is not { Alive: true }) filter = SceneObject.GetComponent<MeshFilter>();
            return filter;
        }
    }
}
