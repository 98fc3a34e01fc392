using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>A straight cut through the unit square.</summary>
public readonly record struct Chord(Vector2 From, Vector2 To)
{
    /// <param name="flipsFalling">Whether a falling line gets the ends that old scenes expect.</param>
    public static Chord Through(Vector2 point, float slope, bool flipsFalling)
    {
        var line = new Line(point, slope);
        if (slope >= 0) return line.Rising();
        return flipsFalling ? line.FallingInOlderGames() : line.Falling();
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

    /// <summary>An endless line, and the places where it crosses the four edges of the square or their extensions.</summary>
    private readonly struct Line(Vector2 point, float slope)
    {
        private readonly float bottom = point.x - point.y / slope;
        private readonly float top = point.x + (1 - point.y) / slope;
        private readonly Vector2 left = new(0, point.y - slope * point.x);
        private readonly Vector2 right = new(1, point.y + slope * (1 - point.x));

        private bool MeetsBottom => bottom is > 0 and < 1;
        private bool MeetsTop => top is > 0 and < 1;

        public Chord Rising()
        {
            var from = MeetsBottom ? new(bottom, 0) : left;
            var to = MeetsTop ? new(top, 1) : right;
            return new(from, to);
        }

        public Chord Falling()
        {
            if (MeetsBottom && MeetsTop) return new(new(bottom, 0), new(top, 1));
            if (MeetsBottom) return new(new(bottom, 0), left);
            if (MeetsTop) return new(right, new(top, 1));
            return new(left, right);
        }

        /// <summary>For old scenes, these ends can lie beside the line or outside the square.</summary>
        public Chord FallingInOlderGames()
        {
            var from = MeetsBottom ? new(bottom, 1) : left;
            var to = MeetsTop ? new(top, 0) : right;
            return new(from, to);
        }
    }
}
