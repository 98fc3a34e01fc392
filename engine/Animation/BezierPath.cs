namespace Kelvo.Engine;

/// <summary>Tells what a path answers beyond its end.</summary>
public enum PathEnd { Loop = 0, Reverse = 1, Stop = 2 }

/// <summary>A Bezier path in the scene; it moves with its object.</summary>
public sealed class BezierPath : Component
{
    private WayPoints? way;
    private int version = -1;

    /// <summary>The points in the object's space, in threes after the first: two handles, then the next point.</summary>
    [Authored] public List<Vector3> Points { get; set; } = [];

    /// <summary>The length in world units.</summary>
    public float Length => Way.Length;

    private WayPoints Way
    {
        get
        {
            if (way != null && version == Transform.Version) return way;
            version = Transform.Version;
            way = new(Points.Select(Transform.TransformPoint), PathKind.CubicBezier);
            return way;
        }
    }

    /// <summary>Call it after code has changed the points.</summary>
    public void Refresh() => way = null;

    public Vector3 PointAtDistance(float distance, PathEnd end = PathEnd.Loop) => Way.AtDistance(Within(distance, end));

    /// <summary>The point at a fraction of the length.</summary>
    public Vector3 PointAt(float share, PathEnd end = PathEnd.Loop) => PointAtDistance(share * Length, end);

    /// <summary>Its forward axis is the direction of travel.</summary>
    public Quaternion RotationAtDistance(float distance, PathEnd end = PathEnd.Loop) =>
        Quaternion.LookRotation(Way.DirectionAt(Within(distance, end)));
    public Quaternion RotationAt(float share, PathEnd end = PathEnd.Loop) => RotationAtDistance(share * Length, end);

    private float Within(float distance, PathEnd end)
    {
        if (Length <= 0) return 0;
        return end switch
        {
            PathEnd.Stop => Math.Clamp(distance, 0, Length),
            PathEnd.Reverse => Mathf.PingPong(distance, Length),
            // At exactly the length, the path answers with its end and not with its start.
            _ => distance == Length ? Length : Mathf.Repeat(distance, Length),
        };
    }
}
