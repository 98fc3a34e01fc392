namespace Kelvo.Engine;

/// <summary>
/// The base of 2D and 3D colliders. <see cref="SceneObject.AddComponent(Type)"/> fits each new collider to the picture or mesh of its
/// object. A collider from a file is only fitted when the file says so.
/// </summary>
public abstract class TouchArea : Component
{
    // This is true when a file says "BoxCollider: fit". The fitting waits until the object wakes, because its mesh is complete then.
    [Authored] private bool fit;

    public void Fit()
    {
        if (MeshBox.Of(SceneObject) is { } box) FitTo(box);
    }

    /// <summary>An object that shows nothing itself is as large as its children together.</summary>
    public void FitWithChildren()
    {
        if (MeshBox.WithChildren(SceneObject) is { } box) FitTo(box);
    }

    /// <summary>Casts a ray against this collider alone, even if it is disabled. A ray that begins inside hits at distance 0.</summary>
    public abstract bool Raycast(Ray ray, float length, out RayHit hit);

    protected abstract void FitTo(Bounds mesh);

    protected override void OnWake()
    {
        if (fit) FitWithChildren();
    }
}
