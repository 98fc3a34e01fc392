using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>A move that the hand can show. Its objects may move until the hand comes, which then looks where they are.</summary>
public sealed record Hint
{
    /// <summary>Where the hand begins; in a drag it takes a ghost of it along.</summary>
    public SceneObject? Thing { get; init; }

    /// <summary>Where the hand begins when there is no thing.</summary>
    public Vector3 Start { get; init; }

    /// <summary>Takes the place of the first of the points.</summary>
    public SceneObject? Target { get; init; }

    /// <summary>The hand visits them in order.</summary>
    public IReadOnlyList<Vector3> Points { get; init; } = [];
    public bool OnlyTap { get; init; }

    /// <summary>The rest of the scene is darkened meanwhile.</summary>
    public bool Spotlight { get; init; }

    public static Hint Tap(SceneObject thing) => new() { Thing = thing, OnlyTap = true };
    public static Hint Tap(Vector3 point) => new() { Start = point, OnlyTap = true };
    public static Hint Drag(SceneObject thing, SceneObject target) => new() { Thing = thing, Target = target };
    public static Hint Drag(SceneObject thing, params IReadOnlyList<Vector3> points) => new() { Thing = thing, Points = points };

    /// <summary>The bare finger goes from the first point through all others.</summary>
    public static Hint Stroke(params IReadOnlyList<Vector3> points) => new() { Start = points.FirstOrDefault(), Points = points };

    /// <summary>The 2D and 3D points of a graph's array.</summary>
    internal static Vector3[] PointsOf(ArrayVar? array)
    {
        List<Vector3> points = [];
        foreach (var item in array ?? [])
        {
            if (item is Vector2 flat) points.Add(flat);
            if (item is Vector3 point) points.Add(point);
        }
        return [.. points];
    }
}
