namespace Kelvo.Engine;

/// <summary>
/// A 2D shape in world units: closed outlines, or one circle. When its object moves, the same shape is updated, because making a new shape
/// in every frame would make garbage.
/// </summary>
public sealed class WorldShape
{
    private readonly Vector2[][] local;
    private readonly Vector2 localCenter;
    private readonly float localRadius;

    private WorldShape(Vector2[][] local, Vector2 center, float radius, bool isCircle)
    {
        this.local = local;
        localCenter = center;
        localRadius = radius;
        IsCircle = isCircle;
        Paths = Array.ConvertAll(local, p => new Vector2[p.Length]);
    }

    public Vector2[][] Paths { get; }
    public Vector2 Center { get; private set; }
    public bool IsCircle { get; }

    /// <summary>The radius of the circle, or of the rounded edge around the outlines.</summary>
    public float Radius { get; private set; }

    public (Vector2 min, Vector2 max) Box { get; private set; }

    /// <summary>
    /// The points are in the object's local space. The edge is measured in world units, since it is equally wide on all sides even when the
    /// object is stretched.
    /// </summary>
    public static WorldShape Outlines(Vector2[][] local, float edge = 0) => new(local, default, edge, isCircle: false);
    public static WorldShape Circle(Vector2 center, float radius) => new([], center, MathF.Abs(radius), isCircle: true);

    public void Place(in Matrix4 toWorld)
    {
        for (var i = 0; i < local.Length; i++)
            for (var k = 0; k < local[i].Length; k++) Paths[i][k] = toWorld.MultiplyPoint3x4(local[i][k]);
        Center = toWorld.MultiplyPoint3x4(localCenter);
        Radius = RadiusIn(toWorld);
        Box = FindBox();
    }

    public bool Contains(Vector2 point)
    {
        if (IsCircle) return (point - Center).SqrMagnitude <= Radius * Radius;
        if (point.x < Box.min.x || point.y < Box.min.y || point.x > Box.max.x || point.y > Box.max.y) return false;
        var inside = false;
        foreach (var path in Paths)
            for (var i = 0; i < path.Length; i++)
            {
                Vector2 a = path[i], b = CornerBefore(path, i);
                // A line from the point to the right crosses an odd number of edges when the point is inside.
                var isAtHeight = (a.y > point.y) != (b.y > point.y);
                if (isAtHeight && point.x < XAtHeight(point.y, a, b)) inside = !inside;
                if (Radius > 0 && DistanceToEdge(point, a, b) <= Radius) return true;
            }
        return inside;
    }

    /// <summary>
    /// Finds the nearest hit. The direction must have length 1. When the origin is inside the shape, the distance is 0.
    /// </summary>
    public bool Raycast(Vector2 origin, Vector2 direction, float length, out float distance, out Vector2 normal)
    {
        distance = 0;
        normal = -direction;
        if (Contains(origin)) return true;
        distance = float.PositiveInfinity;
        if (IsCircle) HitCircle(Center, Radius, origin, direction, ref distance, ref normal);
        else
            foreach (var path in Paths)
                for (var i = 0; i < path.Length; i++)
                    HitEdge(CornerBefore(path, i), path[i], origin, direction, ref distance, ref normal);
        // After a miss, the distance is still infinite. The length may be infinite too, so comparing the two is not enough.
        var isHit = distance < float.PositiveInfinity;
        return isHit && distance <= length;
    }

    /// <summary>The path is closed, so the corner before the first corner is the last one.</summary>
    internal static Vector2 CornerBefore(Vector2[] path, int corner) => path[corner > 0 ? corner - 1 : path.Length - 1];

    private void HitEdge(Vector2 a, Vector2 b, Vector2 origin, Vector2 direction, ref float distance, ref Vector2 normal)
    {
        var side = new Vector2(b.y - a.y, a.x - b.x).Normalized;
        // A rounded edge has a straight line on each side and a circle around each corner. The ray first meets the line that faces the ray.
        if (Vector2.Dot(side, direction) > 0) side = -side;
        var from = a + side * Radius;
        var along = b - a;
        var way = from - origin;
        var cross = direction.x * along.y - direction.y * along.x;
        var isParallel = MathF.Abs(cross) <= 1e-9f;
        if (!isParallel)
        {
            // The ray meets the line at the distance t. The share u tells where on the line that is, from 0 at its start to 1 at its end.
            var t = (way.x * along.y - way.y * along.x) / cross;
            var u = (way.x * direction.y - way.y * direction.x) / cross;
            if (t >= 0 && t < distance && u is >= 0 and <= 1)
            {
                distance = t;
                normal = side;
            }
        }
        // The circle around b is tested with the next edge, which begins there.
        if (Radius > 0) HitCircle(a, Radius, origin, direction, ref distance, ref normal);
    }

    private static void HitCircle(Vector2 center, float radius, Vector2 origin, Vector2 direction, ref float distance, ref Vector2 normal)
    {
        var way = center - origin;
        var along = Vector2.Dot(way, direction);
        var missedBySquared = way.SqrMagnitude - along * along;
        var reachSquared = radius * radius - missedBySquared;
        if (reachSquared < 0) return;
        var t = along - MathF.Sqrt(reachSquared);
        if (t < 0 || t >= distance) return;
        distance = t;
        normal = (origin + direction * t - center).Normalized;
    }

    private static float XAtHeight(float y, Vector2 a, Vector2 b) => (b.x - a.x) * (y - a.y) / (b.y - a.y) + a.x;

    internal static float DistanceToEdge(Vector2 p, Vector2 a, Vector2 b)
    {
        var edge = b - a;
        var t = edge.SqrMagnitude == 0 ? 0 : Mathf.Clamp01(Vector2.Dot(p - a, edge) / edge.SqrMagnitude);
        return Vector2.Distance(p, a + edge * t);
    }

    private float RadiusIn(in Matrix4 toWorld)
    {
        var scaleX = new Vector2(toWorld.m00, toWorld.m10).Magnitude;
        var scaleY = new Vector2(toWorld.m01, toWorld.m11).Magnitude;
        if (IsCircle) return localRadius * MathF.Max(scaleX, scaleY);
        // An object with a scale of 0 is not seen, so its rounded edge must not be felt either.
        var isSeen = MathF.Min(scaleX, scaleY) > Mathf.TinyLength;
        return isSeen ? localRadius : 0;
    }

    private (Vector2, Vector2) FindBox()
    {
        var edge = new Vector2(Radius, Radius);
        if (IsCircle) return (Center - edge, Center + edge);
        Vector2 min = new(float.PositiveInfinity, float.PositiveInfinity), max = -min;
        foreach (var path in Paths)
            foreach (var p in path)
            {
                min = Vector2.Min(min, p);
                max = Vector2.Max(max, p);
            }
        var hasNoPoints = min.x > max.x;
        return hasNoPoints ? (Center, Center) : (min - edge, max + edge);
    }
}
