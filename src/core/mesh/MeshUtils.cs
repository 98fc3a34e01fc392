using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>Gives the points and boxes of what objects show. A matrix converts them from the world to any other space.</summary>
public static partial class MeshUtils
{
    public static IEnumerable<Vector3> IterTransformedVertices(MeshFilter mesh_filter, Matrix4 matrix) =>
        Map(() => mesh_filter.SharedMesh is { Alive: true } mesh ? mesh.Vertices : [], matrix, mesh_filter);

    /// <summary>The points form the outline of the sprite's visible part.</summary>
    public static IEnumerable<Vector3> IterTransformedVertices(SpriteRenderer sprite_renderer, Matrix4 matrix) =>
        Map(() => sprite_renderer.Outline.Select(point => point.To3D()), matrix, sprite_renderer);

    public static IEnumerable<Vector3> IterTransformedBBoxCorners(Bounds bbox, Matrix4 matrix)
    {
        // Each bit of the corner's number chooses between the lower and the upper side along one axis.
        for (var corner = 0; corner < 8; corner++)
            yield return matrix.MultiplyPoint3x4(bbox.vertex(corner >> 2, corner >> 1 & 1, corner & 1));
    }

    public static IEnumerable<Vector3> IterTransformedBBoxCorners(Rect bbox, Matrix4 matrix)
    {
        for (var corner = 0; corner < 4; corner++)
            yield return matrix.MultiplyPoint3x4(bbox.vertex(corner >> 1, corner & 1));
    }

    public static IEnumerable<Vector3> IterTransformedBBoxCorners(MeshFilter mesh_filter, Matrix4 matrix) =>
        mesh_filter.SharedMesh is { Alive: true } mesh
            ? IterTransformedBBoxCorners(mesh.Bounds, matrix * mesh_filter.Transform.LocalToWorld)
            : [];

    public static IEnumerable<Vector3> IterTransformedBBoxCorners(SpriteRenderer sprite_renderer, Matrix4 matrix) =>
        sprite_renderer.Sprite
            ? IterTransformedBBoxCorners(sprite_renderer.Box.ToBounds(), matrix * sprite_renderer.Transform.LocalToWorld)
            : [];

    public static IEnumerable<Vector3> IterTransformedBBoxCorners(Rectangle rtfm, Matrix4 matrix) =>
        IterTransformedBBoxCorners(rtfm.Rect, matrix * rtfm.LocalToWorld);

    /// <summary>
    /// Grows the box by the rectangle's corners. When the count of points so far is 0, the first corner replaces the box.
    /// </summary>
    public static void UpdateBounds(Rectangle rtfm, Matrix4 matrix, ref Bounds bounds, ref int count) =>
        Grow(ref bounds, ref count, rtfm.Rect, matrix * rtfm.LocalToWorld);

    /// <summary>Grows the box by the corners of the box around all letters.</summary>
    public static void UpdateBounds(RichTextBase text, Matrix4 matrix, ref Bounds bounds, ref int count)
    {
        var hasLetters = !text.Vertices.IsEmpty;
        if (hasLetters) Grow(ref bounds, ref count, text.TextBounds.ToRect(), matrix * text.Transform.LocalToWorld);
    }

    /// <summary>
    /// Grows the box by all vertices of the mesh or, without <paramref name="use_verts"/>, by the corners of the mesh's box.
    /// </summary>
    public static void UpdateBounds(MeshFilter mesh_filter, Matrix4 matrix, ref Bounds bounds, ref int count, bool use_verts)
    {
        if (!use_verts) Grow(ref bounds, ref count, IterTransformedBBoxCorners(mesh_filter, matrix));
        else if (mesh_filter.SharedMesh is { Alive: true } mesh)
            Grow(ref bounds, ref count, mesh.VertexSpan, matrix * mesh_filter.Transform.LocalToWorld);
    }

    public static void UpdateBounds(SpriteRenderer sprite_renderer, Matrix4 matrix, ref Bounds bounds, ref int count, bool use_verts) =>
        Grow(ref bounds, ref count,
            use_verts ? IterTransformedVertices(sprite_renderer, matrix) : IterTransformedBBoxCorners(sprite_renderer, matrix));

    public static Bounds CalculateBounds(IEnumerable<Vector3> vertices)
    {
        Bounds bounds = default;
        var count = 0;
        Grow(ref bounds, ref count, vertices);
        return bounds;
    }

    public static Bounds CalculateBounds(Mesh mesh) => CalculateBounds(mesh.Vertices);

    public static Rect CalculateUVBounds(IReadOnlyCollection<Vector2> uv)
    {
        if (uv.Count == 0) return default;
        Vector2 min = uv.Aggregate(Vector2.Min), max = uv.Aggregate(Vector2.Max);
        return new Rect(min, max - min);
    }

    public static Rect CalculateUVBounds(Mesh mesh, int uv_set) =>
        uv_set is >= 0 and <= 3 ? CalculateUVBounds(mesh.GetUv(uv_set)) : default;

    /// <summary>
    /// Returns the rectangle that the whole texture would cover, since the mesh may show only a part of the texture. The rectangle is empty
    /// when the texture coordinates have no area.
    /// </summary>
    public static Rect FullUVRect(Mesh? mesh)
    {
        if (!mesh) return default;
        Rect box = CalculateBounds(mesh).ToRect(), uv = CalculateUVBounds(mesh, 0);
        if (uv.Size.min() <= float.Epsilon) return default;
        var textureSize = box.Size.Div(uv.Size);
        return new Rect(box.Min - uv.Min.Mul(textureSize), textureSize);
    }

    private static IEnumerable<Vector3> Map(Func<IEnumerable<Vector3>> points, Matrix4 matrix, Component owner)
    {
        var toTarget = matrix * owner.Transform.LocalToWorld;
        foreach (var point in points()) yield return toTarget.MultiplyPoint3x4(point);
    }

    private static void Grow(ref Bounds bounds, ref int count, IEnumerable<Vector3> points)
    {
        foreach (var point in points) Grow(ref bounds, ref count, point);
    }

    /// <summary>Some rectangles are measured in every frame, and IterTransformedBBoxCorners would make garbage each time.</summary>
    private static void Grow(ref Bounds bounds, ref int count, Rect r, in Matrix4 toTarget) =>
        Grow(ref bounds, ref count, [r.vertex(0, 0), r.vertex(0, 1), r.vertex(1, 0), r.vertex(1, 1)], toTarget);

    /// <summary>Takes a span, so that no garbage is made.</summary>
    private static void Grow(ref Bounds bounds, ref int count, ReadOnlySpan<Vector3> points, in Matrix4 toTarget)
    {
        foreach (var point in points) Grow(ref bounds, ref count, toTarget.MultiplyPoint3x4(point));
    }

    private static void Grow(ref Bounds bounds, ref int count, Vector3 point)
    {
        if (count == 0) bounds = new Bounds(point, Vector3.Zero);
        else bounds.Encapsulate(point);
        count++;
    }
}
