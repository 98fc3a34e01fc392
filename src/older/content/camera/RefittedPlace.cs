using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Repeats an object's placement when the window changes its shape, unless the game has moved the object since.</summary>
public sealed class RefittedPlace : Script
{
    /// <summary>These stand for the game itself in the list of steps, when it has turned or scaled the object.</summary>
    private static readonly object TurnByGame = new(), ScaleByGame = new();

    private readonly List<(object By, Action Place)> steps = [];

    // The steps lead from the start pose to the end pose.
    private Pose start, end;

    private bool StandsAsPlaced => steps.Count > 0 && Transform.At == end.At;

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
        if (steps.Count == 0) Screen.Refitted += PlaceAgain;
        if (StandsAsPlaced) KeepTurnAndScale();
        else StartHere();
        Remember(placer, place);
        place();
        end = Pose.Of(Transform);
    }

    /// <summary>Only the latest step of each placer is repeated.</summary>
    private void Remember(object placer, Action place)
    {
        steps.RemoveAll(step => step.By == placer);
        steps.Add((placer, place));
    }

    private void PlaceAgain()
    {
        if (!StandsAsPlaced) return;
        KeepTurnAndScale();
        Transform.At = start.At;
        Transform.LocalRotation = start.Rotation;
        Transform.LocalScale = start.Scale;
        foreach (var step in steps) step.Place();
        end = Pose.Of(Transform);
    }

    /// <summary>Makes the present pose the start pose, and forgets the steps that began at another pose.</summary>
    private void StartHere()
    {
        steps.Clear();
        start = Pose.Of(Transform);
    }

    /// <summary>
    /// Keeps a turn or a scale that the game has given the object since it was placed. The start pose gets them too, because steps may
    /// measure the object. A step of their own follows, because earlier steps may set another turn or scale.
    /// </summary>
    private void KeepTurnAndScale()
    {
        var turn = Transform.LocalRotation;
        var scale = Transform.LocalScale;
        if (turn != end.Rotation)
        {
            start = start with { Rotation = turn };
            Remember(TurnByGame, () => Transform.LocalRotation = turn);
        }
        if (scale != end.Scale)
        {
            start = start with { Scale = scale };
            Remember(ScaleByGame, () => Transform.LocalScale = scale);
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
