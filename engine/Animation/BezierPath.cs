namespace Kelvo.Engine;

/// <summary>What a path does beyond its end: Loop begins again, Reverse goes back, and Stop stays at the end.</summary>
public enum PathEnd { Loop = 0, Reverse = 1, Stop = 2 }

/// <summary>A Bezier path in the scene that moves with its object.</summary>
public sealed class BezierPath : Component
{
    private WayPoints? way;
    private int transformVersion = -1;

    /// <summary>
    /// The start of the path, and then three points for each curve: two handles and the end of the curve. All are relative to the object.
    /// After a change, also after setting a new list, code must call <see cref="Refresh"/>.
    /// </summary>
    public List<Vector3> Points { get; set; } = [];

    /// <summary>The length in world units.</summary>
    public float Length => Way.Length;

    private WayPoints Way
    {
        get
        {
            if (way != null && transformVersion == Transform.Version) return way;
            transformVersion = Transform.Version;
            way = new(Points.Select(Transform.TransformPoint), PathKind.CubicBezier);
            return way;
        }
    }

    public void Refresh() => way = null;

    public Vector3 PointAtDistance(float distance, PathEnd end = PathEnd.Loop) => Way.AtDistance(Within(distance, end));

    /// <summary>The point at a fraction of the length.</summary>
    public Vector3 PointAt(float share, PathEnd end = PathEnd.Loop) => PointAtDistance(share * Length, end);

    /// <summary>The rotation whose forward axis points along the path.</summary>
    public Quaternion RotationAtDistance(float distance, PathEnd end = PathEnd.Loop)
    {
        var ahead = Way.DirectionAt(Within(distance, end));
        // On a path across the view, objects only turn about z. Otherwise, a path that leads back would show them from behind.
        var isAcross = MathF.Abs(ahead.z) < 0.001f;
        return isAcross ? Quaternion.LookRotation(ahead, new Vector3(-ahead.y, ahead.x)) : Quaternion.LookRotation(ahead);
    }

    public Quaternion RotationAt(float share, PathEnd end = PathEnd.Loop) => RotationAtDistance(share * Length, end);

    private float Within(float distance, PathEnd end)
    {
        if (Length <= 0) return 0;
        return end switch
        {
            PathEnd.Stop => Math.Clamp(distance, 0, Length),
            PathEnd.Reverse => Mathf.PingPong(distance, Length),
            // Repeat would turn the full length into 0, which is the start of the path and not its end.
            _ => distance == Length ? Length : Mathf.Repeat(distance, Length),
        };
    }
}
