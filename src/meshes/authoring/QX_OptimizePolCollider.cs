using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Thins out polygon colliders by dropping points that lie almost on a straight line.</summary>
public sealed class QX_OptimizePolCollider : Script
{
    public SceneObject? parent;

    /// <summary>The degrees by which a dropped point may bend the outline.</summary>
    public float range;
    public bool createNewPolygonCollider;
    public Vector2[] points = [];
    public List<Vector2> pointsList = [];
    public List<float> angle = [];

    /// <summary>Returns the angle at b. On a straight line it is 180.</summary>
    public static float GetAngle(Vector2 a, Vector2 b, Vector2 c) => Vector2.Angle((b - a).Normalized, (b - c).Normalized);

    public void ResetValue()
    {
        points = [];
        pointsList = [];
        angle = [];
    }

    /// <summary>Works on every active object from <see cref="parent"/> down that has a polygon and a mesh.</summary>
    public void GetAllChild()
    {
        if (!parent) return;
        foreach (var filter in parent.GetComponentsInChildren<MeshFilter>())
            if (filter.GetComponent<PolygonCollider2D>() is { } polygon) OptimizePolCollider(polygon);
    }

    private void OptimizePolCollider(PolygonCollider2D polygon)
    {
        points = polygon.Points;
        pointsList = [.. polygon.Points];
        angle = [];
        // The first angle belongs to the second point, so angle[k] is the angle at points[k + 1].
        for (var i = 2; i < points.Length - 1; i++) angle.Add(GetAngle(points[i - 2], points[i - 1], points[i]));
        // Kept for old outlines: the last three points always stay. Two of them have no angle, and the loop leaves out the angle of the
        // third. When a point was dropped, the angles beside it are not measured again.
        for (var k = angle.Count - 2; k >= 0; k--)
        {
            if (MathF.Abs(angle[k] - 180) >= range) continue;
            angle.RemoveAt(k);
            pointsList.RemoveAt(k + 1);
        }
        var optimized = createNewPolygonCollider ? polygon.SceneObject.AddComponent<PolygonCollider2D>() : polygon;
        optimized.Points = [.. pointsList];
    }
}
