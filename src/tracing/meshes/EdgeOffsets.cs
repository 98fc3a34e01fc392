using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>
/// Texture coordinates that tell each vertex's offset from the centre line, in half widths. The shader finds the stroke's edge by them.
/// </summary>
internal static class EdgeOffsets
{
    /// <summary>
    /// Adds offsets for the next vertices that have none yet: for all of them, or for <paramref name="most"/>. They lie around one centre.
    /// </summary>
    public static void Add(List<Vector2> offsets, List<Vector3> vertices, Vector2 centre, float halfWidth, int most = int.MaxValue)
    {
        var missing = Math.Min(most, vertices.Count - offsets.Count);
        for (var i = 0; i < missing; i++) offsets.Add(((Vector2)vertices[offsets.Count] - centre) / halfWidth);
    }

    /// <summary>Adds offsets for a band with both caps that was just added to the vertices.</summary>
    public static void AddBand(List<Vector2> offsets, List<Vector3> vertices, Vector2[] points, float halfWidth)
    {
        Add(offsets, vertices, points[0], halfWidth, MeshGenerator.halfRoundVerticesCount);
        foreach (var point in points) Add(offsets, vertices, point, halfWidth, 2);
        Add(offsets, vertices, points[^1], halfWidth);
    }

    /// <summary>Drops the offsets of vertices that were removed.</summary>
    public static void Trim(List<Vector2> offsets, List<Vector3> vertices) =>
        offsets.RemoveRange(vertices.Count, offsets.Count - vertices.Count);
}
