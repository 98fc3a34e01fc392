using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>The two points where a straight cut meets the border of the unit square.</summary>
public readonly record struct Chord(Vector2 From, Vector2 To)
{
    /// <summary>
    /// With <paramref name="flipsFalling"/>, the end (x, 0) of a falling line becomes (x, 1), and (x, 1) becomes (x, 0). The older games
    /// compare their lines in this form.
    /// </summary>
    public static Chord Through(Vector2 point, float slope, bool flipsFalling)
    {
        var bottom = point.x - point.y / slope;
        var top = point.x + (1 - point.y) / slope;
        var left = new Vector2(0, point.y - slope * point.x);
        var right = new Vector2(1, point.y + slope * (1 - point.x));
        var meetsBottom = bottom is > 0 and < 1;
        var meetsTop = top is > 0 and < 1;
        var cutsOffCorner = meetsBottom != meetsTop;
        var isFalling = slope < 0;
        var bottomEdge = flipsFalling && isFalling ? 1 : 0;
        // A rising line that cuts off a corner goes from the left edge to the top edge, or from the bottom edge to the right edge. A
        // falling line goes from the right edge to the top edge, or from the bottom edge to the left edge, so left and right are swapped.
        // Kept for the older games: with flipsFalling, they are not swapped.
        if (isFalling && cutsOffCorner && !flipsFalling) (left, right) = (right, left);
        var from = meetsBottom ? new(bottom, bottomEdge) : left;
        var to = meetsTop ? new(top, 1 - bottomEdge) : right;
        return new(from, to);
    }

    public static Chord OfStroke(Vector2 from, Vector2 to, bool flipsFalling)
    {
        if (from.x == to.x) return new(new(from.x, 0), new(to.x, 1));
        if (from.y == to.y) return new(new(0, from.y), new(1, to.y));
        return Through((from + to) / 2, (to.y - from.y) / (to.x - from.x), flipsFalling);
    }

    /// <summary>Whether the ends of both chords lie near each other. The chords may run in opposite directions.</summary>
    public bool Matches(Chord other, float reach) => IsNear(other, reach) || IsNear(new(other.To, other.From), reach);

    private bool IsNear(Chord other, float reach) =>
        Vector2.Distance(From, other.From) < reach && Vector2.Distance(To, other.To) < reach;
}
