namespace Kelvo.Engine;

/// <summary>Helps code that builds the triangles of a mesh in a list.</summary>
public static class TriangleLists
{
    /// <summary>
    /// Adds two triangles that fill a shape with four corners. The corners are vertices, named in their order around the shape.
    /// </summary>
    public static void AddQuad(this List<int> triangles, int a, int b, int c, int d)
    {
        ReadOnlySpan<int> corners = [a, b, c, a, c, d];
        triangles.AddRange(corners);
    }
}
