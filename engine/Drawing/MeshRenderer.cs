namespace Kelvo.Engine;

/// <summary>Draws the mesh of the <see cref="MeshFilter"/> beside it.</summary>
public sealed class MeshRenderer : Renderer
{
    private MeshFilter? filter;
    private Transform? boxPlace;
    private Mesh? boxMesh;
    private int placeVersion, meshVersion;
    private Bounds box;

    internal override Mesh? DrawnMesh => Filter is { } f && f.SharedMesh is { Alive: true } mesh ? mesh : null;

    public override Bounds Bounds
    {
        get
        {
            var (mesh, place) = (DrawnMesh, Transform);
            if (mesh == boxMesh && place == boxPlace && place.Version == placeVersion && (mesh == null || mesh.BoundsVersion == meshVersion)) return box;
            (boxMesh, boxPlace, placeVersion, meshVersion) = (mesh, place, place.Version, mesh?.BoundsVersion ?? 0);
            return box = (mesh?.Bounds ?? default).Transformed(place.LocalToWorld);
        }
    }

    private MeshFilter? Filter => filter is { Alive: true } ? filter : filter = SceneObject.GetComponent<MeshFilter>();
}
