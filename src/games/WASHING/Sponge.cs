using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// A sponge that follows the finger as soon as the finger presses the sponge or comes near mud. Mud is washed off much faster where the
/// sponge rubs.
/// </summary>
public sealed class Sponge : Script
{
    private const float Reach = 160, ReachOnBed = 100, LeastStep = 3, FadePerFrame = 0.02f;

    /// <summary>For this many seconds after its last movement, the sponge still counts as rubbing.</summary>
    private const float RubbingPause = 0.2f;

    /// <summary>The share of the way to its goal that the sponge moves in each frame.</summary>
    private const float Pull = 0.4f;

    /// <summary>The object whose first child is the food that is washed.</summary>
    public Transform bath = null!;

    /// <summary>Each child of this object is the place of a food that is still to be washed.</summary>
    public Transform bed = null!;
    public WaterDrops water = null!;

    private Vector3 home;
    private bool held, fingerCarriesFood;
    private float movedAt;

    /// <summary>The place on the bed to which the child has last taken the sponge.</summary>
    private Transform? visited;

    protected override void OnStart() => home = Transform.Position;

    protected override void OnUpdate()
    {
        if (InputMT.GetMouseButtonDown(0)) Press(InputMT.Raycast(InputMT.mousePosition));
        if (!InputMT.GetMouseButton(0)) LetGo();
        else if (!fingerCarriesFood && MudNear(Finger.Point)) held = true;
        if (held) Finger.Keep();
        Follow();
        if (held) visited = PlaceAtSponge() ?? visited;
        var isRubbing = held && Time.SinceSceneLoad - movedAt < RubbingPause;
        if (isRubbing && MudNear(Transform.Position) is { } mud) Wash(mud);
    }

    private void Press(SceneObject? touched)
    {
        held = touched == SceneObject;
        // Food can be carried to the bath, but not out of the bath.
        var food = touched?.GetComponent<Character>();
        fingerCarriesFood = food && !food.Transform.IsChildOf(bath);
    }

    private void Follow()
    {
        var goal = held ? (Vector3)Finger.Point with { z = home.z } : home;
        if (held && Vector3.Distance(Transform.Position, goal) > LeastStep) movedAt = Time.SinceSceneLoad;
        Transform.Position = Vector3.Lerp(Transform.Position, goal, Pull);
    }

    /// <summary>
    /// A child who has taken the sponge to a muddy food wants to wash it. So the food jumps into the bath, if the bath is free.
    /// </summary>
    private void LetGo()
    {
        if (held && bath.ChildCount == 0) StateMachine.Send(visited?.SceneObject.FirstChild(), "Sponged");
        held = false;
        visited = null;
    }

    private Transform? PlaceAtSponge() =>
        bed.Children.FirstOrDefault(place => Vector2.Distance(place.Position, Transform.Position) < ReachOnBed);

    /// <summary>
    /// Fades the mud a little. The mud also becomes the last child, because the drops of water fade it too, and they fade only the last
    /// piece.
    /// </summary>
    private void Wash(Transform mud)
    {
        mud.SiblingIndex = mud.Parent!.ChildCount - 1;
        if (mud.GetComponent<Renderer>()?.Material is { } look) look.Color = look.Color.WithAlpha(look.Color.a - FadePerFrame);
        // The sponge keeps the drops off the food, so the food counts as hit.
        water.coll = bath.SceneObject.FirstChild();
    }

    private Transform? MudNear(Vector2 point)
    {
        var nearest = Mud.On(bath).MinBy(mud => Vector2.Distance(mud.Position, point));
        return nearest && Vector2.Distance(nearest.Position, point) < Reach ? nearest : null;
    }
}
