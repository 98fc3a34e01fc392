using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>Rounds the outer corners of letter outlines into arcs.</summary>
internal static class SoftCorners
{
    /// <summary>Cosine of the smallest turn that is a corner.</summary>
    private const float Sharp = 0.87f;

    /// <summary>
    /// The distance of a corner along the contour, how far the arc reaches to both sides of it, the weight that makes it round, and where
    /// the corner lies.
    /// </summary>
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
            var start = from.At + from.Reach;
            var end = to.At - to.Reach;
            // The last stretch leads on to the first corner, past the point where the contour begins.
            if (i == corners.Count - 1) end += contour.Length;
            AddStretch(soft, contour, start, end, isFirst: i == 0);
            var arcEnd = contour.GetPosition((to.At + to.Reach) % contour.Length);
            soft.ConicTo(to.Place, arcEnd, to.Weight);
        }
        soft.Close();
    }

    /// <summary>Adds a part of the contour. What lies beyond its length is counted from its beginning again.</summary>
    private static void AddStretch(SKPathBuilder soft, SKPathMeasure contour, float start, float end, bool isFirst)
    {
        var length = contour.Length;
        var beginsBeyond = start >= length;
        if (!beginsBeyond) contour.GetSegment(start, Math.Min(end, length), soft, startWithMoveTo: isFirst);
        if (end <= length) return;
        var rest = beginsBeyond ? start - length : 0;
        contour.GetSegment(rest, end - length, soft, startWithMoveTo: isFirst && beginsBeyond);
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
        LimitReaches(corners, contour.Length);
        return corners;
    }

    /// <summary>Neighbours share the way between them, so no arc may take more than half of it.</summary>
    private static void LimitReaches(List<Corner> corners, float contourLength)
    {
        for (var i = 0; i < corners.Count; i++)
        {
            var corner = corners[i];
            var previous = corners[(i + corners.Count - 1) % corners.Count];
            var next = corners[(i + 1) % corners.Count];
            var room = Math.Min(Between(previous, corner), Between(corner, next));
            corners[i] = corner with { Reach = Math.Min(corner.Reach, room * 0.49f) };
        }

        float Between(Corner from, Corner to) => to.At > from.At ? to.At - from.At : to.At - from.At + contourLength;
    }

    /// <summary>Narrows down the place where the outline turns sharply; tight curves and inner corners do not count.</summary>
    private static Corner? Find(SKPath letter, SKPathMeasure contour, float from, float to, float radius)
    {
        var before = Way(contour, from);
        var after = Way(contour, to);
        for (var i = 0; i < 8; i++)
        {
            var middle = (from + to) / 2;
            var way = Way(contour, middle);
            var firstHalfIsSharper = Dot(before, way) < Dot(way, after);
            if (firstHalfIsSharper)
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
        // From the turn's cosine follow the tangent of half the turn, for the reach, and the cosine of that half, for the weight.
        var reach = radius * MathF.Sqrt((1 - turn) / Math.Max(1 + turn, 1e-3f));
        var weight = MathF.Sqrt(Math.Max(1 + turn, 0) / 2);
        return new(from % contour.Length, reach, weight, place);
    }

    private static SKPoint Way(SKPathMeasure contour, float at) => contour.GetTangent(at % contour.Length);
    private static float Dot(SKPoint a, SKPoint b) => a.X * b.X + a.Y * b.Y;
}
