using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Thins out polygon colliders by dropping points that lie almost on a straight line.</summary>
public sealed class QX_OptimizePolCollider : Script
{
    public SceneObject? parent;

    /// <summary>The degrees by which a dropped point may bend the outline.</summary>
    public float range;
    public bool createNewPolygonCollider;

    /// <summary>The outline that was thinned out last: all its points, and the points that were left.</summary>
    public Vector2[] points = [];
    public List<Vector2> pointsList = [];

    /// <summary>The angles at the points of <see cref="pointsList"/>. The first point and the last two points have none.</summary>
    public List<float> angle = [];

    /// <summary>Returns the angle at b. On a straight line it is 180.</summary>
    public static float GetAngle(Vector2 a, Vector2 b, Vector2 c) => Vector2.Angle((b - a).Normalized, (b - c).Normalized);

    public void ResetValue()
    {
        points = [];
        pointsList = [];
        angle = [];
    }

    /// <summary>
    /// Works on every object from <see cref="parent"/> down that has a polygon and a mesh, but not on children that are switched off.
    /// </summary>
    public void GetAllChild()
    {
        if (!parent) return;
        foreach (var filter in parent.ShownParts<MeshFilter>())
            if (filter.GetComponent<PolygonCollider2D>() is { } polygon) OptimizePolCollider(polygon);
    }

    private void OptimizePolCollider(PolygonCollider2D polygon)
    {
        points = polygon.Points;
        pointsList = [.. polygon.Points];
        angle = [];

        // Of ten points (0 to 9), only 1 to 7 are measured, and only 1 to 6 can be dropped.
        var lastMeasured = points.Length - 3;
        for (var i = lastMeasured; i >= 1; i--)
        {
            var measured = GetAngle(points[i - 1], points[i], points[i + 1]);
            var isStraight = MathF.Abs(measured - 180) < range;
            if (isStraight && i < lastMeasured) pointsList.RemoveAt(i);
            else angle.Insert(0, measured);
        }
        var optimized = createNewPolygonCollider ? polygon.SceneObject.AddComponent<PolygonCollider2D>() : polygon;
        optimized.Points = [.. pointsList];
    }
}
