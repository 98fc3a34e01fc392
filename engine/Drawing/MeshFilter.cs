namespace Kelvo.Engine;

/// <summary>Holds the mesh that a <see cref="MeshRenderer"/> beside it draws.</summary>
public sealed class MeshFilter : Component
{
    private Mesh? mesh;
    private bool own;

    /// <summary>The assigned mesh itself: changing it changes it for all who use it.</summary>
    [Authored]
    public Mesh? SharedMesh
    {
        get => mesh;
        set
        {
            mesh = value;
            own = false;
        }
    }

    /// <summary>The mesh of this filter alone. The first read copies the shared mesh, and the copy takes its place.</summary>
    [NotCopied]
    public Mesh? Mesh
    {
        get
        {
            if (own || !mesh) return mesh;
            mesh = new Mesh(mesh) { Name = mesh.Name + " Instance" };
            own = true;
            return mesh;
        }
        set
        {
            mesh = value;
            own = value is not null;
        }
    }
}
