using Kelvo.Engine;

namespace JD2;

/// <summary>A flag for each axis.</summary>
public sealed class BoolXYZ
{
    public bool x, y, z;

    /// <summary>Combines two vectors: the first gives the flagged axes, and the second gives the axes without a flag.</summary>
    public Vector3 Pick(Vector3 flagged, Vector3 unflagged) =>
        new(x ? flagged.x : unflagged.x, y ? flagged.y : unflagged.y, z ? flagged.z : unflagged.z);
}
