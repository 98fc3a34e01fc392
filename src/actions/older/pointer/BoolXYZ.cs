using Kelvo.Engine;

namespace JD2;

/// <summary>A flag for each axis.</summary>
public sealed class BoolXYZ
{
    public bool x, y, z;

    /// <summary>Takes the flagged axes from one vector and the others from another.</summary>
    public Vector3 Pick(Vector3 flagged, Vector3 others) =>
        new(x ? flagged.x : others.x, y ? flagged.y : others.y, z ? flagged.z : others.z);
}
