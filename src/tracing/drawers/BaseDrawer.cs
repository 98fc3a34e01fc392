using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>Draws what the child traces, and logs each drawn point with its progress along the stroke.</summary>
public abstract class BaseDrawer(Curve curve, Transform parent, float minSpawnDistance, Color color, List<int>? additionalStopPoints)
{
    public Color Color { get; set; } = color;
    public List<Vector2> SpawnPoints => PointPosition;
    public List<float> SpawnProgress => PointProgress;
    public Material? DrawingMaterial => Material;
    public SceneObject? DrawedSceneObject => DrawingContainer?.SceneObject;
    public int Count => PointProgress.Count;
    public Vector2 LastPoint => PointPosition[^1];

    /// <summary>The length of the stroke up to the last point.</summary>
    public float PositionLength => PointProgress[^1] * CurveLength;

    public float MaxProgress => Count > 0 ? PointProgress.Max() : 0;

    protected Curve Curve { get; } = curve;
    protected Transform Parent { get; } = parent;
    protected float CurveLength { get; } = curve.length;
    protected float MinSpawnDistance { get; } = minSpawnDistance;

    /// <summary>The parts of the curve at whose ends erasing stops.</summary>
    protected List<int> AdditionalStopPoints { get; } = additionalStopPoints ?? [];

    protected List<Vector2> PointPosition { get; } = new(500);

    /// <summary>The progress of each point along the stroke, from 0 to 1.</summary>
    protected List<float> PointProgress { get; } = new(500);

    protected Transform? DrawingContainer { get; private set; }
    protected Material? Material { get; set; }

    /// <summary>The point from which the next step is measured.</summary>
    protected Vector2 PreviousSpawnPosition { get; set; }

    /// <summary>The length of the last step.</summary>
    protected float LastLength => Range(PointPosition[^1], PointPosition[^2]);

    /// <summary>Begins to draw the stroke. An earlier drawing of the stroke is removed.</summary>
    public abstract SceneObject DrawStart(Vector2 drawPosition);

    /// <summary>Continues the drawing if the touch is far enough from the last point.</summary>
    public abstract void TryDraw(Vector2 touchPosition, float progress);

    /// <summary>Removes this length from the end of the drawing. Erasing ends early at a stop point.</summary>
    public abstract void Erase(float length);

    /// <summary>Removes the drawing, if there is one.</summary>
    public void Clean()
    {
        if (DrawingContainer) Reset();
    }

    protected virtual void Reset()
    {
        CleanDrawedMesh();
        PointPosition.Clear();
        PointProgress.Clear();
        PreviousSpawnPosition = Curve.startPoint;
    }

    protected static float Range(Vector2 a, Vector2 b) => Vector2.Distance(a, b);

    protected SceneObject CreateContainer(string name)
    {
        var container = DrawingOrder.NewLayer(name, Parent, DrawingOrder.DrawingPart);
        DrawingContainer = container.Transform;
        return container;
    }

    protected void CleanDrawedMesh() => EngineObject.Destroy(DrawedSceneObject);

    /// <summary>Whether the drawing ends near a stop point, where erasing ends too.</summary>
    protected bool IsAtStopPoint(float maxDistance)
    {
        foreach (var part in AdditionalStopPoints)
            if (Count > 0 && Range(LastPoint, Curve.parts[part].endPoint) < maxDistance) return true;
        return false;
    }

    protected virtual void Log(Vector2 position, float progress)
    {
        PreviousSpawnPosition = position;
        PointPosition.Add(position);
        PointProgress.Add(progress);
    }

    /// <summary>Removes the last point. At least one other point must be left.</summary>
    protected virtual void RemoveOneLog()
    {
        PointPosition.RemoveAt(PointPosition.Count - 1);
        PointProgress.RemoveAt(PointProgress.Count - 1);
        PreviousSpawnPosition = LastPoint;
    }

    /// <summary>Tells where the drawing ends when this length is taken from its last step.</summary>
    protected (Vector2 point, float progress) ShorterEnd(float length)
    {
        var share = LastLength > 0 ? length / LastLength : 0;
        var point = Vector2.Lerp(PointPosition[^1], PointPosition[^2], share);
        var progress = Mathf.Lerp(PointProgress[^1], PointProgress[^2], share);
        return (point, progress);
    }
}
