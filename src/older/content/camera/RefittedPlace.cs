using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// Repeats an object's placement when the window changes its shape. If the game has moved, turned or scaled the object since, it keeps that
/// position, turn or scale.
/// </summary>
public sealed class RefittedPlace : Script
{
    /// <summary>These stand for the game itself in the list of steps, when it has moved, turned or scaled the object.</summary>
    private static readonly object MoveByGame = new(), TurnByGame = new(), ScaleByGame = new();

    private readonly List<(object By, Action Place)> steps = [];

    // The steps lead from the start pose to the end pose.
    private Pose start, end;

    /// <summary>
    /// Places the object now, and again whenever the window changes its shape. If several placers have placed the object, their steps are
    /// repeated in the same order. A placer may call this method several times, so a step must set the place, and not add to it.
    /// </summary>
    public static void Apply(SceneObject target, object placer, Action place) =>
        target.GetOrAddComponent<RefittedPlace>().Add(placer, place);

    /// <summary>Release also runs for objects that were never active. OnDestroy does not.</summary>
    protected override void Release() => Screen.Refitted -= PlaceAgain;

    private void Add(object placer, Action place)
    {
        // Every call ends with at least one step, so the list is empty only in the first call.
        if (steps.Count == 0) Begin();
        KeepChangesByGame();
        Remember(placer, place);
        place();
        end = Pose.Of(Transform);
    }

    private void Begin()
    {
        Screen.Refitted += PlaceAgain;
        start = end = Pose.Of(Transform);
    }

    /// <summary>Only the latest step of each placer is repeated.</summary>
    private void Remember(object placer, Action place)
    {
        steps.RemoveAll(step => step.By == placer);
        steps.Add((placer, place));
    }

    private void PlaceAgain()
    {
        KeepChangesByGame();
        Transform.At = start.At;
        Transform.LocalRotation = start.Rotation;
        Transform.LocalScale = start.Scale;
        foreach (var step in steps) step.Place();
        end = Pose.Of(Transform);
    }

    /// <summary>
    /// Keeps what the game has changed since the object was placed. The start pose gets the changes too, because steps may measure the
    /// object. Steps of their own follow, because earlier steps may set another position, turn or scale.
    /// </summary>
    private void KeepChangesByGame()
    {
        var now = Pose.Of(Transform);
        if (now.At != end.At)
        {
            start = start with { At = now.At };
            Remember(MoveByGame, () => Transform.At = now.At);
        }
        if (now.Rotation != end.Rotation)
        {
            start = start with { Rotation = now.Rotation };
            Remember(TurnByGame, () => Transform.LocalRotation = now.Rotation);
        }
        if (now.Scale != end.Scale)
        {
            start = start with { Scale = now.Scale };
            Remember(ScaleByGame, () => Transform.LocalScale = now.Scale);
        }
    }

    /// <summary>
    /// The position is the one that the game has set. The local position of an interface element also changes with the window.
    /// </summary>
    private readonly record struct Pose(Vector3 At, Quaternion Rotation, Vector3 Scale)
    {
        public static Pose Of(Transform t) => new(t.At, t.LocalRotation, t.LocalScale);
    }
}
