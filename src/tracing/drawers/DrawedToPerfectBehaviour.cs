using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>
/// Moves a drawn stroke onto the ideal stroke. After that the component removes itself. If the stroke is hidden meanwhile, it moves on when
/// it is shown again.
/// </summary>
public sealed class DrawedToPerfectBehaviour : Script
{
    private Vector2[] perfectPoints = [], points = [];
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
        perfectPoints = [.. SpawnProgress.Select(progress => BezierMath.CubicInterpolation(Curve, progress))];
        points = new Vector2[perfectPoints.Length];
    }

    protected override void OnUpdate()
    {
        if (elapsed >= Time)
        {
            Destroy(this);
            return;
        }
        elapsed += Engine.Time.Delta;
        for (var i = 0; i < points.Length; i++) points[i] = Vector2.Lerp(SpawnPoints[i], perfectPoints[i], elapsed / Time);
        if (mesh) MeshFromPointsTools.SetLine(mesh, points, Mathf.Lerp(WidthFrom, WidthTo, elapsed / Time));
        else for (var i = 0; i < points.Length; i++) DrawingObject.Transform.GetChild(i).LocalPosition = points[i];
    }
}
