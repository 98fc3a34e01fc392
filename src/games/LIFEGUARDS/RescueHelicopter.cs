using Kelvo.Engine;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Turns the helicopter to its direction of flight, lets the camera follow, shows the life rings, and tells the hint hand the next move.
/// </summary>
public sealed class RescueHelicopter : Script
{
    private const float RingWidth = 154, RingPitch = 170, CameraPull = 2.2f, SightMargin = 200;

    /// <summary>A slower helicopter does not turn round. The speed is in units per second.</summary>
    private const float LeastSpeedToTurn = 180;

    /// <summary>How much the hull's scale changes in a second while the hull turns from 1 (right) to -1 (left) or back.</summary>
    private const float TurnSpeed = 9;

    /// <summary>A point in the sky: x is the distance from the middle of the view, and y is the height in the world.</summary>
    private static readonly Vector2 SkyAim = new(900, 310);

    /// <summary>The hull is mirrored for a flight to the left.</summary>
    public Transform? hull;

    /// <summary>The bar from which the rings hang. At scale 1, the bar is as wide as one ring.</summary>
    public Transform? bar;
    public Transform? rings;
    public Camera? view;

    /// <summary>The parent of all things afloat that have a group of foods.</summary>
    public Transform? sites;

    /// <summary>The nearest group with the asked number of foods.</summary>
    public SceneObject? wanted;

    private float lastX, facing = 1;

    /// <summary>
    /// While the helicopter hovers, the view stands before the nearest site. Otherwise a group could be cut off at the edge, and a child
    /// would miscount it. During a flight this is null.
    /// </summary>
    private float? restX;

    public bool SeesWanted => MathF.Abs(WayToWanted) < view!.HalfWidth - SightMargin;

    /// <summary>
    /// The point that the child should touch. This is the wanted group, or, while the group is out of sight, the sky on the side of the
    /// group.
    /// </summary>
    public Vector2 Aim
    {
        get
        {
            if (SeesWanted) return wanted!.Transform.Position;
            return new(view!.Transform.Position.x + MathF.Sign(WayToWanted) * SkyAim.x, SkyAim.y);
        }
    }

    private float WayToWanted => wanted!.Transform.Position.x - view!.Transform.Position.x;

    public void ShowTheWay()
    {
        restX = sites!.Children.Select(site => site.Position.x).MinBy(x => MathF.Abs(x - Transform.Position.x));
        Hints.Next(() => SeesWanted ? Hint.Tap(Aim) : Hint.Stroke(Transform.Position, Aim));
    }

    /// <summary>Shows a number of empty rings, centred below the bar.</summary>
    public void HangRings(int count)
    {
        bar!.LocalScale = new(count * RingPitch / RingWidth, 1, 1);
        foreach (var (i, ring) in rings!.Children.Index())
        {
            ring.GetChild(0).DiscardChildren();
            ring.SceneObject.SetActive(i < count);
            // Each ring hangs a little in front of the ring to its left, so that foods in neighbouring rings never have the same depth.
            ring.LocalPosition = new((i - (count - 1) / 2f) * RingPitch, 0, -2 * i);
        }
    }

    protected override void OnStart() => lastX = Transform.Position.x;

    protected override void OnLateUpdate()
    {
        var x = Transform.Position.x;
        var moved = x - lastX;
        if (MathF.Abs(moved) > LeastSpeedToTurn * Time.Delta)
        {
            facing = MathF.Sign(moved);
            restX = null;
        }
        lastX = x;
        hull!.LocalScale = hull.LocalScale with { x = Mathf.MoveTowards(hull.LocalScale.x, facing, TurnSpeed * Time.Delta) };
        var eye = view!.Transform;
        var goal = restX ?? x;
        eye.Position += Vector3.Right * ((goal - eye.Position.x) * (1 - MathF.Exp(-CameraPull * Time.Delta)));
    }
}
