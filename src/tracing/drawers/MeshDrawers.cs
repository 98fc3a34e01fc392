using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>
/// Draws a ribbon. For each point it stores how many vertices and triangles the ribbon had then. Erasing cuts the lists back to these
/// numbers.
/// </summary>
public abstract class BaseMeshDrawer(Curve curve, Transform parent, Color color, float meshWidth, float minSpawnDistance, List<int>? stops)
    : BaseDrawer(curve, parent, minSpawnDistance, color, stops)
{
    private readonly List<Vector3> meshVertices = new(1000);

    /// <summary>How far each vertex lies from the middle of the ribbon. The shader softens the edges with these values.</summary>
    private readonly List<Vector2> offsets = new(1000);
    private readonly List<int> meshTriangles = new(3000), pointVerticesCount = new(500), pointTrianglesCount = new(500);
    private Mesh mesh = null!;

    protected float MeshWidth { get; } = meshWidth;

    /// <summary>Begins with a dot, which is a step from the point to itself.</summary>
    public override SceneObject DrawStart(Vector2 drawPosition)
    {
        Reset();
        var drawn = InitMeshedGo();
        MeshFromPointsTools.AddFirstHalfRound(drawPosition, drawPosition, MeshWidth / 2, meshVertices, meshTriangles);
        Log(drawPosition, progress: 0);
        AddLineStep(drawPosition, progress: 0);
        RedrawMesh();
        return drawn;
    }

    protected override void Reset()
    {
        base.Reset();
        meshVertices.Clear();
        meshTriangles.Clear();
        offsets.Clear();
        pointVerticesCount.Clear();
        pointTrianglesCount.Clear();
    }

    public override void Erase(float length)
    {
        var erased = false;
        while (Count > 1 && length > 0 && !IsHeldByStopPoint())
        {
            var range = LastLength;
            if (length > range) RemoveOneLog();
            else ReDrawWithSmallerStep(length);
            length -= range;
            erased = true;
        }
        if (erased) Erased();
        if (Count <= 1) CleanDrawedMesh();
        else if (erased) RedrawMesh();
    }

    /// <summary>Runs after a piece of the drawing was erased.</summary>
    protected virtual void Erased() { }

    /// <summary>Adds a step to the lists. The step is visible after the next <see cref="RedrawMesh"/>.</summary>
    protected void AddLineStep(Vector2 point, float progress)
    {
        // AddSegments fills the bend between two steps, and there is none before the first step.
        if (Count > 1) MeshFromPointsTools.AddSegments(LastPoint, point, MeshWidth, meshVertices, meshTriangles);
        AddMissingOffsets(LastPoint);
        MeshFromPointsTools.AddNextCouplePoints(LastPoint, point, meshVertices, meshTriangles);
        AddMissingOffsets(point);
        Log(point, progress);
    }

    /// <summary>
    /// Copies the lists into the mesh, with a round end. The round end is then removed from the lists, so that the next step can follow.
    /// </summary>
    protected void RedrawMesh()
    {
        MeshFromPointsTools.AddLastHalfRound(LastPoint, meshVertices, meshTriangles);
        AddMissingOffsets(LastPoint);
        MeshFromPointsTools.Fill(mesh, meshVertices, offsets, meshTriangles);
        MeshFromPointsTools.RemoveLastHalfRound(meshVertices, meshTriangles);
        EdgeOffsets.Trim(offsets, meshVertices);
    }

    protected override void Log(Vector2 position, float progress)
    {
        base.Log(position, progress);
        pointVerticesCount.Add(meshVertices.Count);
        pointTrianglesCount.Add(meshTriangles.Count);
    }

    protected override void RemoveOneLog()
    {
        base.RemoveOneLog();
        pointVerticesCount.RemoveAt(pointVerticesCount.Count - 1);
        pointTrianglesCount.RemoveAt(pointTrianglesCount.Count - 1);
        MeshFromPointsTools.RemoveLastPart(meshVertices, meshTriangles, pointVerticesCount[^1], pointTrianglesCount[^1]);
        EdgeOffsets.Trim(offsets, meshVertices);
    }

    private bool IsHeldByStopPoint()
    {
        // When two points are left, they are the dot from DrawStart. This lone dot must not stay behind, even near a stop point.
        var isDot = Count == 2;
        return !isDot && IsAtStopPoint(maxDistance: MeshWidth / 2);
    }

    /// <summary>Stores how far each new vertex lies from the centre.</summary>
    private void AddMissingOffsets(Vector2 centre) => EdgeOffsets.AddMissing(offsets, meshVertices, centre, MeshWidth / 2);

    private SceneObject InitMeshedGo()
    {
        var drawn = CreateContainer("MeshedGO");
        mesh = new();
        Material = MeshGenerator.GetColorMaterial(Color);
        MeshGenerator.Show(drawn, mesh, Material);
        return drawn;
    }

    private void ReDrawWithSmallerStep(float length)
    {
        var (point, progress) = ShorterEnd(length);
        RemoveOneLog();
        AddLineStep(point, progress);
    }
}

/// <summary>Draws a ribbon that follows the finger.</summary>
public sealed class MeshDrawer(Curve curve, Transform parent, Color color, float meshWidth, float minSpawnDistance, List<int>? stops)
    : BaseMeshDrawer(curve, parent, color, meshWidth, minSpawnDistance, stops)
{
    public override void TryDraw(Vector2 touchPosition, float progress)
    {
        if (Range(touchPosition, PreviousSpawnPosition) > MinSpawnDistance) Draw(touchPosition, progress);
    }

    public void Draw(Vector2 drawPosition, float progress)
    {
        AddLineStep(drawPosition, progress);
        RedrawMesh();
    }
}

/// <summary>Draws a ribbon that follows the ideal stroke, even if the finger trembles.</summary>
public sealed class PerfectMeshDrawer : BaseMeshDrawer
{
    private readonly IdealSteps steps;

    public PerfectMeshDrawer(Curve curve, Transform parent, Color color, float meshWidth, float minSpawnDistance, List<int>? stops)
        : base(curve, parent, color, meshWidth, minSpawnDistance, stops) => steps = new(curve, minSpawnDistance, AddLineStep);

    public override SceneObject DrawStart(Vector2 drawPosition)
    {
        steps.PreviousSpawnProgress = 0;
        return base.DrawStart(Curve.startPoint);
    }

    public override void TryDraw(Vector2 touchPosition, float progress)
    {
        if (steps.Advance(progress)) RedrawMesh();
    }

    protected override void Erased() => steps.PreviousSpawnProgress = PointProgress[^1];
}
