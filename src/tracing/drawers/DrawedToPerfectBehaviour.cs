using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>
/// Moves a drawn stroke onto the ideal stroke. After that the component removes itself. If the stroke is hidden meanwhile, it moves on when
/// it is shown again.
/// </summary>
public sealed class DrawedToPerfectBehaviour : Script
{
    private (Vector2 drawn, Vector2 perfect)[] ways = [];
    private Vector2[] points = [];
    private Mesh? mesh;

    // A copy of a letter goes on from here. If it began anew, the original would jump back too, because both show the same mesh.
    [Authored] private float elapsed;

    public Curve Curve = null!;
    public List<Vector2> SpawnPoints = [];
    public List<float> SpawnProgress = [];
    public DrawingMethod DrawingMethod;
    public SceneObject DrawingObject = null!;
    public float WidthFrom, WidthTo, Time;

    public bool MeshedDrawing => DrawingMethod is DrawingMethod.Mesh or DrawingMethod.PerfectMesh;

    /// <summary>
    /// Repeats the first point with the progress 0, and the last point with the progress 1. The ribbon then covers the whole ideal stroke,
    /// even if the child has stopped before the end.
    /// </summary>
    public static void CorrectSpawnLists(List<Vector2> points, List<float> progress)
    {
        points.Add(points[^1]);
        points.Insert(0, points[0]);
        progress.Add(1);
        progress.Insert(0, 0);
    }

    protected override void OnStart()
    {
        if (MeshedDrawing)
        {
            mesh = DrawingObject.GetComponent<MeshFilter>()!.SharedMesh;
            CorrectSpawnLists(SpawnPoints, SpawnProgress);
        }
        ways = [.. Ways()];
        points = new Vector2[ways.Length];
    }

    protected override void OnUpdate()
    {
        if (elapsed >= Time)
        {
            Destroy(this);
            return;
        }
        elapsed += Engine.Time.Delta;
        for (var i = 0; i < points.Length; i++) points[i] = Vector2.Lerp(ways[i].drawn, ways[i].perfect, elapsed / Time);
        if (mesh) MeshFromPointsTools.SetLine(mesh, points, Mathf.Lerp(WidthFrom, WidthTo, elapsed / Time));
        else for (var i = 0; i < points.Length; i++) DrawingObject.Transform.GetChild(i).LocalPosition = points[i];
    }

    /// <summary>
    /// Gives each drawn point with its place on the ideal stroke. A quick finger leaves long steps. In a ribbon, points are added within
    /// these steps, so that the ribbon can follow the curves and corners of the ideal stroke.
    /// </summary>
    private IEnumerable<(Vector2 drawn, Vector2 perfect)> Ways()
    {
        var addedOnWholeStroke = MeshedDrawing ? Curve.length / DrawingConstants.DrawingAccuracyStep : 0;
        for (var i = 0; i < SpawnPoints.Count; i++)
        {
            var before = Math.Max(0, i - 1);
            var added = (int)(MathF.Abs(SpawnProgress[i] - SpawnProgress[before]) * addedOnWholeStroke);
            var steps = 1 + added;
            for (var step = 1; step <= steps; step++)
            {
                var share = (float)step / steps;
                var drawn = Vector2.Lerp(SpawnPoints[before], SpawnPoints[i], share);
                var progress = Mathf.Lerp(SpawnProgress[before], SpawnProgress[i], share);
                yield return (drawn, BezierMath.CubicInterpolation(Curve, progress));
            }
        }
    }
}
