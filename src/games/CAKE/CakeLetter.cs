using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// The letter on the cake. Its first child is the groove, and its other children are the strokes. The script keeps the piping bag at the
/// end of the cream.
/// </summary>
public sealed class CakeLetter : Script
{
    private const float StrokeDepth = 12, FillStep = 60, NearEnough = 8;

    /// <summary>How fast the bag follows the cream. The cream grows piece by piece, but the bag moves evenly.</summary>
    private const float BagPull = 18;

    /// <summary>The arrow begins this far from the end of the cream, at the edge of the bag's ring.</summary>
    private const float ArrowDistance = 92;

    /// <summary>The hint hand moves along every seventh point of the path.</summary>
    private const int HintStep = 7;

    public ZQ_CAK_Hand_PathContainer hand = null!;
    public Transform bag = null!, arrow = null!;

    /// <summary>The place where the child can touch the current stroke. It moves on with each new piece of cream.</summary>
    private CircleCollider2D? current;
    private int number = -1, piecesHeard;

    /// <summary>The index in hand.PathPoints at which the current stroke begins.</summary>
    private int First => number == 0 ? 0 : hand.PathPointsIndexes[number - 1] + 1;

    /// <summary>The index in hand.PathPoints at which the current stroke ends.</summary>
    private int Last => hand.PathPointsIndexes[number];

    public void Lay(string letter)
    {
        current = null;
        number = -1;
        foreach (var old in Transform.Children.Skip(1)) DestroyNow(old.SceneObject);
        var groove = Transform.GetChild(0).GetComponent<ThickLetter>()!;
        groove.Write(letter);
        foreach (var line in groove.Lines(letter))
        {
            var stroke = Transform.AddChild("Stroke").SceneObject;
            // Each stroke lies in front of the stroke before it.
            stroke.Transform.LocalPosition = new(line[0].x, line[0].y, -StrokeDepth * Transform.ChildCount);
            var path = stroke.AddComponent<WayPointPath>();
            path.Kind = PathKind.Linear;
            path.Points = [.. line.Select(point => (Vector3)(point - line[0]))];
        }
    }

    /// <summary>
    /// Goes on to the next stroke and returns it. The child can touch this stroke, and no other, within the given radius. After the last
    /// stroke, returns null.
    /// </summary>
    public SceneObject? NextStroke(float radius)
    {
        Destroy(current);
        current = null;
        number++;
        if (number + 1 >= Transform.ChildCount) return null;
        current = Transform.GetChild(number + 1).SceneObject.AddComponent<CircleCollider2D>();
        current.Radius = radius;
        piecesHeard = 0;
        // The bag appears at the first stroke at once. To each later stroke it moves from the stroke before.
        if (number == 0) bag.Position = current.Transform.Position with { z = bag.Position.z };
        return current.SceneObject;
    }

    /// <summary>
    /// Covers the rest of the stroke with cream. This is needed because a stroke already counts as done a little before its end. A dot
    /// counts as done even before it has any cream.
    /// </summary>
    public void FillUp(SceneObject cream)
    {
        var stroke = current!.Transform;
        var end = stroke.GetComponent<WayPointPath>()!.WorldPoints[^1];
        if (stroke.ChildCount == 0) Clone(cream, stroke);
        var place = stroke.GetChild(stroke.ChildCount - 1).Position;
        while (Vector2.Distance(place, end) > NearEnough)
        {
            place = Vector3.MoveTowards(place, end with { z = place.z }, FillStep);
            // Each piece of cream lies a little in front of the piece before it.
            place.z -= 0.1f;
            Clone(cream, stroke).Transform.Position = place;
        }
    }

    /// <summary>Returns some points along the part of the stroke that has no cream yet.</summary>
    public List<Vector3> Way()
    {
        var rest = hand.PathPoints[Math.Min(First + hand.Index, Last)..Last];
        var fewer = rest.Where((_, i) => i % HintStep == HintStep - 1);
        List<Vector3> way = [current!.Bounds.center, .. fewer, hand.PathPoints[Last]];
        return way.ConvertAll(point => point with { z = 0 });
    }

    protected override void OnLateUpdate()
    {
        if (!current) return;
        var creamEnd = current.Transform.TransformPoint(current.Offset) with { z = bag.Position.z };
        var share = 1 - MathF.Exp(-BagPull * Time.Delta);
        bag.Position = Vector3.Lerp(bag.Position, creamEnd, share);
        arrow.EulerAngles = new(0, 0, Mathf.LerpAngle(arrow.EulerAngles.z, Vector2.Heading(DirectionAhead()), share));
        var pieces = current.Transform.ChildCount;
        if (pieces == piecesHeard) return;
        piecesHeard = pieces;
        Audio.PlaySound("GAMES/CAKE/SQUIRT");
    }

    /// <summary>
    /// Returns the direction that the stroke has where the arrow begins. The cream often ends a little before a corner that the finger has
    /// reached. Then the arrow must already show the way after the corner.
    /// </summary>
    private Vector2 DirectionAhead()
    {
        var ahead = Math.Min(First + hand.Index, Last);
        // The array tells how long the way still is from each point.
        var wayAtArrow = hand.length[ahead] - ArrowDistance;
        while (ahead < Last && hand.length[ahead] > wayAtArrow) ahead++;
        // A small mark turns within this distance. So at its beginning, the arrow shows the whole way to the point ahead.
        var from = hand.Index == 0 ? First : ahead - 1;
        return hand.PathPoints[ahead] - hand.PathPoints[from];
    }
}
