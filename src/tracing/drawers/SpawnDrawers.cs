using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>Draws a row of copies of a template. The drawn object has one child for each logged point, in the same order.</summary>
public abstract class BaseSpawnDrawer(
    Curve curve, Transform parent, Color color, SceneObject exampleObject, float scale, float minSpawnDistance, List<int>? stops)
    : BaseDrawer(curve, parent, minSpawnDistance, color, stops)
{
    protected SceneObject ExampleObject { get; } = exampleObject;
    protected float ObjectScale { get; } = scale;

    private Transform LastChild => DrawingContainer!.GetChild(DrawingContainer.ChildCount - 1);

    public override SceneObject DrawStart(Vector2 drawPosition)
    {
        Reset();
        var drawn = CreateContainer("SpawnParent");
        // A template without a picture of its own is a group, whose parts keep their materials.
        Material = ExampleObject.GetComponent<Renderer>()?.SharedMaterial is { } look ? new(look) : null;
        Draw(drawPosition, progress: 0);
        return drawn;
    }

    /// <summary>Places and logs one copy.</summary>
    public void Draw(Vector2 drawPosition, float progress)
    {
        Spawn(drawPosition);
        Log(drawPosition, progress);
    }

    /// <summary>Erases the row from its end, but not beyond a stop point that the letter's author has set.</summary>
    public override void Erase(float length)
    {
        while (Count > 1 && length > LastLength && !IsAtStopPoint(maxDistance: ObjectScale / 2))
        {
            length -= LastLength;
            EraseOnePart();
        }
        // The first copy alone is no stroke, so it is removed too.
        if (Count < 2) Clean();
        else if (!IsAtStopPoint(maxDistance: ObjectScale / 2)) ReDrawWithSmallerStep(length);
    }

    protected virtual void EraseOnePart()
    {
        var copy = LastChild;
        // A destroyed object remains a child until the end of the frame, so the copy is detached first.
        copy.SetParent(null);
        EngineObject.Destroy(copy.SceneObject);
        RemoveOneLog();
    }

    private void Spawn(Vector2 position)
    {
        var copy = EngineObject.Clone(ExampleObject, DrawingContainer);
        if (Material) copy.GetComponent<Renderer>()!.SharedMaterial = Material;
        copy.Transform.LocalPosition = position;
        copy.Transform.LocalRotation = Quaternion.Identity;
        copy.Transform.LocalScale = new(ObjectScale, ObjectScale, 1);
        copy.SetActive(true);
    }

    /// <summary>Moves the last copy back.</summary>
    private void ReDrawWithSmallerStep(float length)
    {
        var (point, progress) = ShorterEnd(length);
        PointPosition[^1] = point;
        PointProgress[^1] = progress;
        LastChild.LocalPosition = point;
        // PreviousSpawnPosition does not change, so the row goes on from the copy's old place, for old scenes.
    }
}

/// <summary>Places evenly spaced copies along the path of the finger.</summary>
public sealed class SpawnDrawer(
    Curve curve, Transform parent, Color color, SceneObject exampleObject, float scale, float minSpawnDistance, List<int>? stops)
    : BaseSpawnDrawer(curve, parent, color, exampleObject, scale, minSpawnDistance, stops)
{
    public override void TryDraw(Vector2 touchPosition, float progress)
    {
        var from = PreviousSpawnPosition;
        var fromProgress = PointProgress[^1];
        var range = Range(touchPosition, from);
        if (range <= MinSpawnDistance) return;
        var count = MinSpawnDistance > 0 ? (int)(range / MinSpawnDistance + 0.5f) : 1;
        for (var i = 1; i <= count; i++)
        {
            var share = (float)i / count;
            Draw(Vector2.Lerp(from, touchPosition, share), Mathf.Lerp(fromProgress, progress, share));
        }
    }
}

/// <summary>Places copies along the ideal stroke.</summary>
public sealed class PerfectSpawnDrawer : BaseSpawnDrawer
{
    private readonly IdealSteps steps;

    public PerfectSpawnDrawer(
        Curve curve, Transform parent, Color color, SceneObject exampleObject, float scale, float minSpawnDistance, List<int>? stops)
        : base(curve, parent, color, exampleObject, scale, minSpawnDistance, stops) => steps = new(curve, minSpawnDistance, Draw);

    public override SceneObject DrawStart(Vector2 drawPosition)
    {
        steps.PreviousSpawnProgress = 0;
        return base.DrawStart(Curve.startPoint);
    }

    public override void TryDraw(Vector2 touchPosition, float progress) => steps.Advance(progress);

    protected override void EraseOnePart()
    {
        base.EraseOnePart();
        steps.PreviousSpawnProgress = PointProgress[^1];
    }
}
