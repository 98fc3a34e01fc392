namespace Kelvo.Engine;

/// <summary>The box around a mesh in the world. It is computed anew only after a change of the mesh or of the transform.</summary>
internal struct WorldBox
{
    private Mesh? mesh;
    private Transform? place;
    private int meshVersion, placeVersion;
    private Bounds box;

    public Bounds Of(Mesh? shown, Transform at)
    {
        var samePlace = at == place && at.Version == placeVersion;
        var sameMesh = shown == mesh && (shown == null || shown.BoundsVersion == meshVersion);
        if (samePlace && sameMesh) return box;
        mesh = shown;
        place = at;
        meshVersion = shown?.BoundsVersion ?? 0;
        placeVersion = at.Version;
        box = (shown?.Bounds ?? default).Transformed(at.LocalToWorld);
        return box;
    }
}
