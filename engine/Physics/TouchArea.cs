namespace Kelvo.Engine;

/// <summary>
/// Holds what 2D and 3D colliders have in common: they can take their size from the mesh on their object. A collider that code adds does
/// so at once, and one from a file when the file asks for it.
/// </summary>
public abstract class TouchArea : Component
{
    // A file says "BoxCollider: fit"; the mesh is complete when the object wakes.
    [Authored] private bool fit;

    public void Fit()
    {
        if (MeshBox.Of(SceneObject) is { } box) FitTo(box);
    }

    protected abstract void FitTo(Bounds mesh);

    protected override void OnWake()
    {
        if (fit) Fit();
    }
}
