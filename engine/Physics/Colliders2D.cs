namespace Kelvo.Engine;

/// <summary>A rectangle. An edge radius above 0 makes the rectangle larger by that radius on all sides and rounds its corners.</summary>
public sealed class BoxCollider2D : Collider2D
{
    private Vector2 size = Vector2.One;
    private float edgeRadius;

    [Authored] public Vector2 Size { get => size; set => Set(ref size, value); }
    [Authored] public float EdgeRadius { get => edgeRadius; set => Set(ref edgeRadius, value); }

    protected override WorldShape BuildShape()
    {
        Vector2 a = Offset - size * 0.5f, b = Offset + size * 0.5f;
        return WorldShape.Outlines([[a, new(b.x, a.y), b, new(a.x, b.y)]], edgeRadius);
    }

    protected override void FitTo(Bounds mesh)
    {
        Offset = mesh.center;
        Size = mesh.Size;
    }
}

public sealed class CircleCollider2D : Collider2D
{
    private float radius = 0.5f;

    [Authored] public float Radius { get => radius; set => Set(ref radius, value); }

    protected override WorldShape BuildShape() => WorldShape.Circle(Offset, radius);
    protected override void FitTo(Bounds mesh)
    {
        Offset = mesh.center;
        Radius = MathF.Max(mesh.extents.x, mesh.extents.y);
    }
}

/// <summary>
/// A shape of closed paths. A point is inside when an odd number of paths surround it, so a path within a path is a hole.
/// </summary>
public sealed class PolygonCollider2D : Collider2D
{
    private List<Vector2[]> paths = [[new(-0.5f, -0.5f), new(0.5f, -0.5f), new(0.5f, 0.5f), new(-0.5f, 0.5f)]];

    [Authored] public List<Vector2[]> Paths { get => paths; set { paths = value; Changed(); } }

    /// <summary>A copy of the first path.</summary>
    public Vector2[] Points { get => paths.Count > 0 ? GetPath(0) : []; set => SetPath(0, value); }
    public int PathCount => paths.Count;
    public Vector2[] GetPath(int index) => [.. paths[index]];

    public void SetPath(int index, Vector2[] points)
    {
        while (paths.Count <= index) paths.Add([]);
        paths[index] = [.. points];
        Changed();
    }

    protected override WorldShape BuildShape() =>
        WorldShape.Outlines([.. paths.Select(p => p.Select(v => v + Offset).ToArray())]);

    protected override void FitTo(Bounds mesh)
    {
        Vector2[] box = [mesh.Min, new(mesh.Max.x, mesh.Min.y), mesh.Max, new(mesh.Min.x, mesh.Max.y)];
        Paths = [MeshBox.OutlineOf(SceneObject) ?? box];
    }
}
