using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>
/// A straight cut through the unit square. The two points are where the cut meets the border of the square, except for the falling cuts of
/// the older games.
/// </summary>
public readonly record struct Chord(Vector2 From, Vector2 To)
{
    /// <param name="flipsFalling">Whether the ends of a falling line are moved, as the older games expect.</param>
    public static Chord Through(Vector2 point, float slope, bool flipsFalling)
    {
        var bottom = point.x - point.y / slope;
        var top = point.x + (1 - point.y) / slope;
        var left = new Vector2(0, point.y - slope * point.x);
        var right = new Vector2(1, point.y + slope * (1 - point.x));
        var meetsBottom = bottom is > 0 and < 1;
        var meetsTop = top is > 0 and < 1;
        var isFalling = slope < 0;
        if (isFalling && flipsFalling)
        {
            // The older games expect exactly these ends for a falling line.
            var from = meetsBottom ? new(bottom, 1) : left;
            var to = meetsTop ? new(top, 0) : right;
            return new(from, to);
        }
        if (meetsBottom && meetsTop) return new(new(bottom, 0), new(top, 1));
        // A line that meets only one of these two edges cuts off a corner.
        if (meetsBottom) return new(new(bottom, 0), isFalling ? left : right);
        if (meetsTop) return new(isFalling ? right : left, new(top, 1));
        return new(left, right);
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
