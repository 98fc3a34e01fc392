using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>
/// A move that the hand can show. A hint holds the objects themselves, because they may still move before the hand comes.
/// </summary>
public sealed record Hint
{
    /// <summary>
    /// The object that the hand taps or drags. The hand does not move the object itself, but a copy that is called the ghost.
    /// </summary>
    public SceneObject? Thing { get; init; }

    /// <summary>The point at which the hand begins when there is no <see cref="Thing"/>.</summary>
    public Vector3 Start { get; init; }

    /// <summary>The object to which the hand moves before it visits the <see cref="Points"/>.</summary>
    public SceneObject? Target { get; init; }

    /// <summary>The points that the hand visits one after the other.</summary>
    public IReadOnlyList<Vector3> Points { get; init; } = [];
    public bool OnlyTap { get; init; }

    /// <summary>Darkens the rest of the scene while the hand shows the move.</summary>
    public bool Spotlight { get; init; }

    public static Hint Tap(SceneObject thing) => new() { Thing = thing, OnlyTap = true };
    public static Hint Tap(Vector3 point) => new() { Start = point, OnlyTap = true };
    public static Hint Drag(SceneObject thing, SceneObject target) => new() { Thing = thing, Target = target };
    public static Hint Drag(SceneObject thing, params IReadOnlyList<Vector3> points) => new() { Thing = thing, Points = points };

    /// <summary>The bare finger goes from the first point through all others.</summary>
    public static Hint Stroke(params IReadOnlyList<Vector3> points) => new() { Start = points.FirstOrDefault(), Points = points };

    /// <summary>Returns the 2D and 3D points in a graph's array. Other values are left out.</summary>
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
