namespace Kelvo.Engine;

/// <summary>Tells whether two 2D colliders touch. The physics library's own test makes garbage at every call.</summary>
internal static class Overlap
{
    public static bool Test(Collider2D a, Collider2D b)
    {
        if (!BoxesMeet(a.Shape, b.Shape)) return false;
        return Encloses(a, b.Shape) || Encloses(b, a.Shape) || BordersMeet(a.Shape, b.Shape);
    }

    private static bool BoxesMeet(WorldShape a, WorldShape b) =>
        a.Box.min.x <= b.Box.max.x && b.Box.min.x <= a.Box.max.x && a.Box.min.y <= b.Box.max.y && b.Box.min.y <= a.Box.max.y;

    /// <summary>
    /// Tests one point of each path. When a path lies only partly inside, it crosses the border, and <see cref="BordersMeet"/> finds that.
    /// </summary>
    private static bool Encloses(Collider2D outer, WorldShape inner)
    {
        var isHollow = outer is CompositeCollider2D { GeometryType: CompositeGeometry.Outlines };
        if (isHollow) return false;
        if (inner.IsCircle) return outer.Contains(inner.Center);
        foreach (var path in inner.Paths)
            if (path.Length > 0 && outer.Contains(path[0])) return true;
        return false;
    }

    private static bool BordersMeet(WorldShape a, WorldShape b)
    {
        // A circle is tested like a rounded edge that has no length.
        if (a.IsCircle) return Reaches(a.Center, a.Center, a.Radius, b);
        foreach (var path in a.Paths)
            for (var i = 0; i < path.Length; i++)
                if (Reaches(WorldShape.CornerBefore(path, i), path[i], a.Radius, b)) return true;
        return false;
    }

    private static bool Reaches(Vector2 from, Vector2 to, float radius, WorldShape shape)
    {
        var reach = radius + shape.Radius;
        if (shape.IsCircle) return WorldShape.DistanceToEdge(shape.Center, from, to) <= reach;
        foreach (var path in shape.Paths)
            for (var i = 0; i < path.Length; i++)
                if (EdgesMeet(from, to, WorldShape.CornerBefore(path, i), path[i], reach)) return true;
        return false;
    }

    private static bool EdgesMeet(Vector2 from, Vector2 to, Vector2 a, Vector2 b, float reach)
    {
        if (Separates(from, to, a, b) && Separates(a, b, from, to)) return true;
        // Two edges that do not cross are nearest at an end of one of them. Only the second ends, "to" and b, are tested here. The first
        // end of an edge is the second end of the edge before it, and the callers test all edges of a path.
        return WorldShape.DistanceToEdge(b, from, to) <= reach || WorldShape.DistanceToEdge(to, a, b) <= reach;
    }

    /// <summary>Whether p and q lie on different sides of the line through a and b.</summary>
    private static bool Separates(Vector2 a, Vector2 b, Vector2 p, Vector2 q)
    {
        var normal = new Vector2(b.y - a.y, a.x - b.x);
        return Vector2.Dot(normal, p - a) * Vector2.Dot(normal, q - a) < 0;
    }
}
