namespace Kelvo.Engine;

/// <summary>Draws a line of a given width through its points. The line lies flat in x and y.</summary>
public sealed class LineRenderer : Renderer
{
    private static readonly Matrix4 Unmoved = Matrix4.Identity;
    private static Material? plain;

    private readonly Mesh mesh = new("line");
    private readonly List<Vector3> vertices = [];
    private readonly List<Vector2> uvs = [];
    private readonly List<Color> colors = [];
    private readonly List<int> triangles = [];
    [Authored] private List<Vector3> points = [];
    private bool dirty = true;

    public LineRenderer() => SharedMaterial = plain ??= new("KelvoUber/RGBA/TVC/Blend: Alpha") { Name = "line" };

    /// <summary>When this is true, the points are places in the world and do not move with the object.</summary>
    [Authored] public bool UseWorldSpace { get; set => Set(ref field, value); } = true;
    [Authored] public float StartWidth { get; set => Set(ref field, value); } = 1;
    [Authored] public float EndWidth { get; set => Set(ref field, value); } = 1;

    /// <summary>Gives the width at each place of the line, from 0 at the start to 1 at the end. It replaces start and end width.</summary>
    [Authored] public Curve? Width { get; set => Set(ref field, value); }

    /// <summary>A factor for all widths, those of the curve included.</summary>
    [Authored] public float WidthScale { get; set => Set(ref field, value); } = 1;
    [Authored] public Color StartColor { get; set => Set(ref field, value); } = Color.White;
    [Authored] public Color EndColor { get; set => Set(ref field, value); } = Color.White;

    /// <summary>Sets the colour of both ends.</summary>
    [NotCopied]
    public Color Color
    {
        get => StartColor;
        set
        {
            StartColor = value;
            EndColor = value;
        }
    }

    /// <summary>When the count is raised, the new points are copies of the last point.</summary>
    [NotCopied]
    public int Count
    {
        get => points.Count;
        set
        {
            dirty = true;
            var last = points.Count > 0 ? points[^1] : default;
            var count = Math.Max(0, value);
            if (count < points.Count) points.RemoveRange(count, points.Count - count);
            while (points.Count < count) points.Add(last);
        }
    }

    public Vector3[] Points { get => [.. points]; set => SetPoints(value); }

    /// <summary>The points in the world, where the line is seen.</summary>
    public Vector3[] WorldPoints => [.. points.Select(point => DrawnMatrix.MultiplyPoint3x4(point))];

    public Vector3 this[int index]
    {
        get => points[index];
        set { points[index] = value; dirty = true; }
    }

    public void SetPoints(ReadOnlySpan<Vector3> values)
    {
        points.Clear();
        points.AddRange(values);
        dirty = true;
    }

    public void Append(Vector3 point)
    {
        points.Add(point);
        dirty = true;
    }

    public override Bounds Bounds
    {
        get
        {
            Build();
            return mesh.Bounds.Transformed(DrawnMatrix);
        }
    }

    internal override Mesh DrawnMesh { get { Build(); return mesh; } }
    internal override ref readonly Matrix4 DrawnMatrix => ref UseWorldSpace ? ref Unmoved : ref Transform.LocalToWorld;

    private void Set<T>(ref T field, T value)
    {
        field = value;
        dirty = true;
    }

    private void Build()
    {
        if (!dirty) return;
        dirty = false;
        vertices.Clear();
        uvs.Clear();
        colors.Clear();
        triangles.Clear();
        if (points.Count > 1)
            for (var i = 0; i < points.Count; i++) AddPoint(i);
        mesh.Clear();
        mesh.SetVertices(vertices);
        mesh.SetUv(0, uvs);
        mesh.SetColors(colors);
        mesh.SetTriangles(triangles);
    }

    private void AddPoint(int i)
    {
        var share = (float)i / (points.Count - 1);
        var half = WidthAt(share) / 2;
        var before = DirectionFrom(i - 1);
        var after = DirectionFrom(i);
        var along = (before + after).Normalized;
        // Where the line turns straight back, before and after cancel each other out.
        if (along.SqrMagnitude == 0) along = after;
        // The last point has no direction to a next one. The line does not bend there: the angle is 0, and its cosine is 1.
        var hasNext = after.SqrMagnitude > 0;
        var cosine = hasNext ? Vector2.Dot(along, after) : 1;

        // At a bend both edges are moved outwards, so that the line keeps its width. The factor is at most 2, because a sharp bend would
        // get a long spike otherwise.
        var stretch = 1 / MathF.Max(0.5f, cosine);
        Vector3 side = new Vector2(-along.y, along.x) * (half * stretch);
        vertices.Add(points[i] + side);
        vertices.Add(points[i] - side);
        uvs.Add(new(share, 1));
        uvs.Add(new(share, 0));
        var color = Color.Lerp(StartColor, EndColor, share);
        colors.Add(color);
        colors.Add(color);
        if (i == 0) return;
        // Every point has two vertices. A quad joins those of the point before to those of this point.
        var first = (i - 1) * 2;
        triangles.AddQuad(first + 1, first, first + 2, first + 3);
    }

    private float WidthAt(float share)
    {
        var width = Width is { Count: > 0 } ? Width.Evaluate(share) : Mathf.Lerp(StartWidth, EndWidth, share);
        return WidthScale * width;
    }

    /// <summary>Returns the direction from a point to the next one, or zero when one of them does not exist.</summary>
    private Vector2 DirectionFrom(int from)
    {
        if (from < 0 || from + 1 >= points.Count) return default;
        Vector2 way = points[from + 1] - points[from];
        return way.Normalized;
    }
}
