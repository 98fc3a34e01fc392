namespace Kelvo.Engine;

/// <summary>Holds the mesh that a <see cref="MeshRenderer"/> beside it draws.</summary>
public sealed class MeshFilter : Component
{
    private Mesh? mesh;
    private bool hasOwnMesh;

    /// <summary>The assigned mesh itself. Other objects may use the same mesh, and show every change of it.</summary>
    [Authored]
    public Mesh? SharedMesh
    {
        get => mesh;
        set
        {
            mesh = value;
            hasOwnMesh = false;
        }
    }

    /// <summary>
    /// A mesh for this filter alone. The first read copies the shared mesh, and from then on the filter uses the copy. A mesh that code
    /// assigns here counts as the filter's own, and is not copied.
    /// </summary>
    [NotCopied]
    public Mesh? Mesh
    {
        get
        {
            if (hasOwnMesh || !mesh) return mesh;
            mesh = new Mesh(mesh) { Name = mesh.Name + " Instance" };
            hasOwnMesh = true;
            return mesh;
        }
        set
        {
            mesh = value;
            hasOwnMesh = true;
        }
    }
}
