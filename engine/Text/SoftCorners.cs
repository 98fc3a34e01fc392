using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>Rounds the outer corners of letter outlines into arcs.</summary>
internal static class SoftCorners
{
    /// <summary>Cosine of the smallest turn that is a corner.</summary>
    private const float Sharp = 0.87f;

    /// <summary>The place of a corner along the contour, and how far the arc reaches to both sides of it.</summary>
    private record struct Corner(float At, float Reach, float Weight, SKPoint Place);

    public static SKPath Of(SKPath letter, float radius)
    {
        if (radius <= 0) return letter;
        using var soft = new SKPathBuilder { FillType = letter.FillType };
        using var contour = new SKPathMeasure(letter, forceClosed: true);
        do Add(soft, contour, Corners(letter, contour, radius));
        while (contour.NextContour());
        return soft.Detach();
    }

    private static void Add(SKPathBuilder soft, SKPathMeasure contour, List<Corner> corners)
    {
        if (corners.Count == 0) contour.GetSegment(0, contour.Length, soft, startWithMoveTo: true);
        for (var i = 0; i < corners.Count; i++)
        {
            var from = corners[i];
            var to = corners[(i + 1) % corners.Count];
            float start = from.At + from.Reach, end = to.At - to.Reach;
            if (i < corners.Count - 1) contour.GetSegment(start, end, soft, startWithMoveTo: i == 0);
            else
            {
                // Past the point where the contour begins.
                if (start < contour.Length)
                    contour.GetSegment(start, end < 0 ? contour.Length + end : contour.Length, soft, startWithMoveTo: i == 0);
                if (end > 0)
                    contour.GetSegment(Math.Max(0, start - contour.Length), end, soft, startWithMoveTo: i == 0 && start >= contour.Length);
            }
            soft.ConicTo(to.Place, contour.GetPosition((to.At + to.Reach) % contour.Length), to.Weight);
        }
        soft.Close();
    }

    private static List<Corner> Corners(SKPath letter, SKPathMeasure contour, float radius)
    {
        const float step = 0.5f;
        List<Corner> corners = [];
        var before = Way(contour, 0);
        for (var at = 0f; at < contour.Length; at += step)
        {
            var end = Math.Min(at + step, contour.Length);
            var after = Way(contour, end);
            if (Dot(before, after) < Sharp && Find(letter, contour, at, end, radius) is { } corner) corners.Add(corner);
            before = after;
        }
        corners.Sort((a, b) => a.At.CompareTo(b.At));
        // Neighbours share the way between them.
        var alone = corners.ToArray();
        for (var i = 0; i < alone.Length; i++)
        {
            var last = alone[(i + alone.Length - 1) % alone.Length].At;
            var next = alone[(i + 1) % alone.Length].At;
            var room = Math.Min(Ahead(last, alone[i].At), Ahead(alone[i].At, next));
            corners[i] = alone[i] with { Reach = Math.Min(alone[i].Reach, room * 0.49f) };
        }
        return corners;

        float Ahead(float from, float to) => to > from ? to - from : to - from + contour.Length;
    }

    /// <summary>Narrows down the place where the outline turns sharply; tight curves and inner corners do not count.</summary>
    private static Corner? Find(SKPath letter, SKPathMeasure contour, float from, float to, float radius)
    {
        SKPoint before = Way(contour, from), after = Way(contour, to);
        for (var i = 0; i < 8; i++)
        {
            var middle = (from + to) / 2;
            var way = Way(contour, middle);
            if (Dot(before, way) < Dot(way, after))
            {
                to = middle;
                after = way;
            }
            else
            {
                from = middle;
                before = way;
            }
        }
        var turn = Dot(before, after);
        if (turn > Sharp) return null;
        var place = contour.GetPosition(from % contour.Length);
        var inwards = after - before;
        if (!letter.Contains(place.X + inwards.X * 0.2f, place.Y + inwards.Y * 0.2f)) return null;
        return new(from % contour.Length, radius * MathF.Sqrt((1 - turn) / Math.Max(1 + turn, 1e-3f)),
            MathF.Sqrt(Math.Max(1 + turn, 0) / 2), place);
    }

    private static SKPoint Way(SKPathMeasure contour, float at) => contour.GetTangent(at % contour.Length);
    private static float Dot(SKPoint a, SKPoint b) => a.X * b.X + a.Y * b.Y;
}
