using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Meshes;

public sealed partial class ZQ_MeshGen
{
    /// <summary>Builds the slice clockwise between two angles. <paramref name="deltaSize"/> moves the tip of the slice outwards.</summary>
    public Mesh AngleMesh(Vector2 center, Vector2 size, float Angle1, float Angle2, float deltaSize)
    {
        var first = RotateV2(Vector2.Up, Angle1);
        var second = RotateV2(Vector2.Up, Angle2);
        var tip = center + ((first + second) * deltaSize).Div(size);
        return Creator(BorderPoint(tip, first.Div(size)), BorderPoint(tip, second.Div(size)), tip, size);
    }

    /// <summary>Builds a fan from the centre to the picture's border, clockwise between two border points.</summary>
    public Mesh Creator(Vector2 one, Vector2 two, Vector2 center, Vector2 size)
    {
        // The method vert, which makes the vertices below, reads min and max.
        min = -size / 2;
        max = size / 2;

        // F measures how far along the border a point lies. The border is 4 long, and its corners lie at 0, 1, 2 and 3.
        var start = F(one);
        var end = F(two);
        var cornerCount = (int)end - (int)start;
        if (end < start) cornerCount += 4;
        // A slice of 360 degrees ends where it begins, apart from rounding errors.
        if (Vector2.Distance(one, two) < 0.0001f) cornerCount = 4;
        var corners = Enumerable.Range((int)start + 1, cornerCount).Select(corner => P(corner));
        Vector2[] points = [center, one, .. corners, two];
        int[] fan = [.. Enumerable.Range(1, points.Length - 2).SelectMany(i => (int[])[0, i, i + 1])];
        return Build(Array.ConvertAll(points, vert), points, fan);
    }

    /// <summary>
    /// Turns a point of the picture, 0 to 1 each way, into a vertex of a slice. <see cref="Creator"/> has to set <see cref="min"/> and
    /// <see cref="max"/> before.
    /// </summary>
    public Vector3 vert(Vector2 point) => min + (max - min).Mul(point);

    /// <summary>
    /// How far along the border a point lies: 0 to 4, clockwise from the lower left corner. A point off the border gives 0.
    /// </summary>
    public static float F(Vector2 point) => point switch
    {
        { x: 0 } => point.y,
        { x: 1 } => 3 - point.y,
        { y: 0 } => 4 - point.x,
        { y: 1 } => point.x + 1,
        _ => 0,
    };

    /// <summary>The border point at a distance that <see cref="F"/> has measured.</summary>
    public static Vector2 P(float f)
    {
        var distance = Mathf.Repeat(f, 4);
        return distance switch
        {
            < 1 => new(0, distance),
            < 2 => new(distance - 1, 1),
            < 3 => new(1, 3 - distance),
            _ => new(4 - distance, 0),
        };
    }

    /// <summary>The border point that is reached from a point of the picture in the given direction.</summary>
    internal static Vector2 BorderPoint(Vector2 from, Vector2 direction)
    {
        var edge = new Vector2(direction.x > 0 ? 1 : 0, direction.y > 0 ? 1 : 0);
        var distance = (edge - from).abs();
        var way = distance.Div(direction.abs());
        return way.x < way.y
            ? new(edge.x, Mathf.Clamp01(from.y + direction.y * way.x))
            : new(Mathf.Clamp01(from.x + direction.x * way.y), edge.y);
    }
}
