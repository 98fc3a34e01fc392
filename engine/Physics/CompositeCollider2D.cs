using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>
/// With Outlines, bodies collide only with the outline, so a body can be inside. With Polygons, the whole area is solid. The pointer finds
/// the whole area in both cases.
/// </summary>
public enum CompositeGeometry { Outlines, Polygons }

public enum CompositeGeneration { Synchronous, Manual }

/// <summary>
/// Unites colliders into one shape: those on its object and on the children that have <see cref="Collider2D.UsedByComposite"/> set. Ray
/// casts and contacts then report the composite instead of its parts.
/// </summary>
[OnePerObject, Needs(typeof(Body))]
public sealed class CompositeCollider2D : Collider2D
{
    private const int CircleCorners = 24;

    private CompositeGeometry geometryType;
    private float vertexDistance = 0.0005f, edgeRadius;

    /// <summary>The paths of each united collider, in the local space of this object.</summary>
    private Vector2[][][] parts = [];

    /// <summary>The value of <see cref="Stamp"/> when the parts were collected.</summary>
    private int partsStamp;

    [Authored] public CompositeGeometry GeometryType { get => geometryType; set => Set(ref geometryType, value); }

    /// <summary>Synchronous updates the shape whenever a part changes. Manual waits for a call of <see cref="GenerateGeometry"/>.</summary>
    public CompositeGeneration GenerationType { get; set; }

    /// <summary>Neighbouring corners of the outline that lie closer together than this distance become one corner.</summary>
    [Authored] public float VertexDistance { get => vertexDistance; set => Set(ref vertexDistance, value); }
    [Authored] public float EdgeRadius { get => edgeRadius; set => Set(ref edgeRadius, value); }

    public int PathCount => Shape.Paths.Length;

    /// <summary>
    /// The paths of each part, in world space. The simulation cannot fill an outline with holes, so it fills the single parts instead of
    /// the united outline.
    /// </summary>
    internal IEnumerable<Vector2[][]> Parts => parts.Select(part => Convert(part, p => Transform.TransformPoint(p + Offset)));

    public void GenerateGeometry()
    {
        var united = Physics.Colliders2D.Where(c => c.Composite == this);
        parts = [.. united.Select(c => PathsOf(c.Shape))];
        partsStamp = Stamp();
        Changed();
    }

    protected override void OnStart() => GenerateGeometry();

    protected override void OnLateUpdate()
    {
        if (GenerationType == CompositeGeneration.Synchronous && Stamp() != partsStamp) GenerateGeometry();
    }

    // The shape comes from the parts and not from the mesh.
    protected override void FitTo(Bounds mesh) { }

    protected override WorldShape BuildShape()
    {
        var whole = new SKPath();
        foreach (var part in parts)
        {
            // A path within a path is a hole.
            using var builder = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
            foreach (var path in part) builder.AddPoly(Array.ConvertAll(path, WithOffset), close: true);
            using var added = builder.Detach();
            // When Op fails, it returns null, and the part is left out.
            if (whole.Op(added, SKPathOp.Union) is not { } united) continue;
            whole.Dispose();
            whole = united;
        }
        using (whole)
        {
            // These outlines are in the local space of this object. WorldShape.Place converts them to world units.
            var localOutlines = Contours(whole).Where(c => c.Count >= 3).Select(c => c.ToArray());
            return WorldShape.Outlines([.. localOutlines], edgeRadius);
        }
    }

    private SKPoint WithOffset(Vector2 point) => new(point.x + Offset.x, point.y + Offset.y);

    /// <summary>Reads the corners of each outline. The outlines have no curves, because all parts consist of straight edges.</summary>
    private List<List<Vector2>> Contours(SKPath path)
    {
        List<List<Vector2>> contours = [];
        using var steps = path.CreateRawIterator();
        var points = new SKPoint[4];
        for (var step = steps.Next(points); step != SKPathVerb.Done; step = steps.Next(points))
        {
            if (step == SKPathVerb.Move) contours.Add([new(points[0].X, points[0].Y)]);
            if (step != SKPathVerb.Line) continue;
            var contour = contours[^1];
            var end = new Vector2(points[1].X, points[1].Y);
            if (Apart(end, contour[0]) && Apart(end, contour[^1])) contour.Add(end);
        }
        return contours;

        bool Apart(Vector2 a, Vector2 b) => Vector2.Distance(a, b) > vertexDistance;
    }

    private Vector2[][] PathsOf(WorldShape shape) => Convert(shape.IsCircle ? [Corners(shape)] : shape.Paths, Local);

    private static Vector2[][] Convert(Vector2[][] paths, Converter<Vector2, Vector2> place) =>
        Array.ConvertAll(paths, path => Array.ConvertAll(path, place));

    /// <summary>
    /// Parts that lie edge to edge must have exactly equal points there, or a gap would remain between them. The conversion from world
    /// space makes small errors, so the points are rounded.
    /// </summary>
    private Vector2 Local(Vector2 world)
    {
        var p = Transform.InverseTransformPoint(new(world.x, world.y, Transform.Position.z));
        return new(MathF.Round(p.x, 2), MathF.Round(p.y, 2));
    }

    private static Vector2[] Corners(WorldShape circle)
    {
        var corners = new Vector2[CircleCorners];
        for (var i = 0; i < CircleCorners; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / CircleCorners);
            corners[i] = circle.Center + new Vector2(cos, sin) * circle.Radius;
        }
        return corners;
    }

    /// <summary>
    /// Returns a number that changes when a part is added, removed, changed or moved within the composite. Moving the whole composite does
    /// not change the number.
    /// </summary>
    private int Stamp()
    {
        var stamp = new HashCode();
        foreach (var part in Physics.Colliders2D)
        {
            if (part.Composite != this) continue;
            stamp.Add((part.Id, part.Revision));
            for (var t = part.Transform; t != Transform; t = t.Parent!) stamp.Add((t.LocalPosition, t.LocalRotation, t.LocalScale));
        }
        return stamp.ToHashCode();
    }
}
