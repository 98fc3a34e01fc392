using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>
/// Each vertex's offset from the centre line, in half widths. The shader needs these offsets to soften the stroke's edge.
/// </summary>
internal static class EdgeOffsets
{
    /// <summary>
    /// The offsets have a channel of their own. A band that has a texture, and thus no offsets, would otherwise be cut off.
    /// </summary>
    public const int Channel = 3;

    /// <summary>
    /// Adds the offsets from <paramref name="centre"/> for vertices that have no offset yet, but for no more than <paramref name="most"/>
    /// vertices.
    /// </summary>
    public static void AddMissing(List<Vector2> offsets, List<Vector3> vertices, Vector2 centre, float halfWidth, int most = int.MaxValue)
    {
        var first = offsets.Count;
        var missing = Math.Min(most, vertices.Count - first);
        for (var i = first; i < first + missing; i++) offsets.Add(((Vector2)vertices[i] - centre) / halfWidth);
    }

    /// <summary>Adds the offsets for a band with two caps. The band's vertices must be the last ones in the list.</summary>
    public static void AddBand(List<Vector2> offsets, List<Vector3> vertices, Vector2[] points, float halfWidth)
    {
        AddMissing(offsets, vertices, points[0], halfWidth, most: MeshGenerator.halfRoundVerticesCount);
        // Each point has a vertex on the left side of the band and one on the right side.
        foreach (var point in points) AddMissing(offsets, vertices, point, halfWidth, most: 2);
        AddMissing(offsets, vertices, points[^1], halfWidth);
    }

    /// <summary>Drops the offsets of vertices that were removed.</summary>
    public static void Trim(List<Vector2> offsets, List<Vector3> vertices) =>
        offsets.RemoveRange(vertices.Count, offsets.Count - vertices.Count);
}
