using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Repeats an object's placement when the window changes its shape, unless the game has moved the object since.</summary>
public sealed class RefittedPlace : Script
{
    private readonly List<(object By, Action Place)> steps = [];

    // How the object stood before the first step, and how the last one left it.
    private Pose before, after;

    private bool StandsAsPlaced => steps.Count > 0 && Transform.LocalPosition == after.Position;

    /// <summary>Places the object now. The steps of different placers add up; a placer's new step replaces its old one.</summary>
    public static void Apply(SceneObject target, object placer, Action place) =>
        target.GetOrAddComponent<RefittedPlace>().Add(placer, place);

    /// <summary>Unlike the destroy call, this also runs for objects that were hidden all their life.</summary>
    protected override void Release() => Screen.Refitted -= PlaceAgain;

    private void Add(object placer, Action place)
    {
        if (steps.Count == 0) Screen.Refitted += PlaceAgain;
        if (!StandsAsPlaced)
        {
            steps.Clear();
            before = Pose.Of(Transform);
        }
        steps.RemoveAll(step => step.By == placer);
        steps.Add((placer, place));
        place();
        after = Pose.Of(Transform);
    }

    private void PlaceAgain()
    {
        if (!StandsAsPlaced) return;
        // The steps start again from where the object stood before them, but a rotation or scale that the game has set since stays.
        Transform.LocalPosition = before.Position;
        if (Transform.LocalRotation == after.Rotation) Transform.LocalRotation = before.Rotation;
        else before = before with { Rotation = Transform.LocalRotation };
        if (Transform.LocalScale == after.Scale) Transform.LocalScale = before.Scale;
        else before = before with { Scale = Transform.LocalScale };
        foreach (var step in steps) step.Place();
        after = Pose.Of(Transform);
    }

    private readonly record struct Pose(Vector3 Position, Quaternion Rotation, Vector3 Scale)
    {
        public static Pose Of(Transform t) => new(t.LocalPosition, t.LocalRotation, t.LocalScale);
    }
}
