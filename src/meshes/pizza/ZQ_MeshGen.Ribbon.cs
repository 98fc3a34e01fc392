using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

public sealed partial class ZQ_MeshGen
{
    /// <summary>The ribbon shows only the middle of its texture, between these two heights.</summary>
    private const float RibbonBottom = 0.17f, RibbonTop = 0.83f;

    /// <summary>
    /// Whether two segments cross or touch. Two segments on the same straight line count too, even with a gap between them.
    /// </summary>
    public static bool transection(Vector2 v1, Vector2 v2, Vector2 v3, Vector2 v4) =>
        Cross(v1 - v3, v4 - v3) * Cross(v2 - v3, v4 - v3) <= 0 && Cross(v2 - v1, v3 - v1) * Cross(v2 - v1, v4 - v1) <= 0;

    /// <summary>The first stretch of a ribbon whose cross-sections have <paramref name="pointCount"/> vertices.</summary>
    public Mesh CreDraw(Vector2 start, Vector2 next, float TileHeight, float TileWidth, int pointCount, out float angle)
    {
        var side = LeftOf(next - start) * (TileHeight / 2);
        verticles = [.. Spread(start - side, start + side, pointCount).Select(point => (Vector3)point)];
        uv = [.. Spread(new(0, RibbonBottom), new(0, RibbonTop), pointCount)];
        triangles = [];
        return Extend(next, TileHeight, TileWidth, pointCount, out _, out angle);
    }

    /// <summary>A new mesh: the ribbon with one more cross-section.</summary>
    public Mesh AddDraw(Mesh basic, Vector2 next, float TileHeight, float TileWidth, int pointCount, out Vector2 newPos, out float angle)
    {
        verticles = basic.Vertices;
        uv = basic.Uv;
        triangles = basic.Triangles;
        return Extend(next, TileHeight, TileWidth, pointCount, out newPos, out angle);
    }

    private Mesh Extend(Vector2 next, float height, float tileWidth, int pointCount, out Vector2 newPos, out float angle)
    {
        // The directions below are measured with anglePoint, which measures around SortCenter.
        SortCenter = Vector2.Zero;
        var lastSection = verticles.Length - pointCount;
        Vector2 lastRight = verticles[lastSection], lastLeft = verticles[^1];
        var from = (lastRight + lastLeft) / 2;
        var side = LeftOf(next - from) * (height / 2);
        newPos = next;
        if (lastSection > 0 && transection(lastRight, lastLeft, next - side, next + side))
        {
            // In a sharp turn the two sections would cross, so they share an end.
            Vector2 before = (verticles[lastSection - pointCount] + verticles[lastSection - 1]) / 2;
            // anglePoint measures clockwise, so a greater angle means a turn to the right.
            var turnsRight = Mathf.DeltaAngle(anglePoint(from - before), anglePoint(next - from)) > 0;
            newPos = turnsRight ? lastRight + side : lastLeft - side;
        }
        angle = anglePoint(newPos - from);
        var advance = new Vector2(Vector2.Distance(newPos, from) / tileWidth, 0);
        // Two triangles fill the space between two neighbouring points and the same two points of the new section.
        var band = Enumerable.Range(lastSection, pointCount - 1)
            .SelectMany(a => (int[])[a, a + 1, a + pointCount + 1, a, a + pointCount + 1, a + pointCount]);
        var section = Spread(newPos - side, newPos + side, pointCount);
        var coordinates = uv[lastSection..].Select(old => old + advance);
        return Build([.. verticles, .. section], [.. uv, .. coordinates], [.. triangles, .. band]);
    }

    private static float Cross(Vector2 a, Vector2 b) => a.x * b.y - a.y * b.x;

    private static Vector2 LeftOf(Vector2 direction) => direction.Turned(90).Normalized;

    private static IEnumerable<Vector2> Spread(Vector2 from, Vector2 to, int count) =>
        Enumerable.Range(0, count).Select(i => Vector2.Lerp(from, to, i / (count - 1f)));
}
