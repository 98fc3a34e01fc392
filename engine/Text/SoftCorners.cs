using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>Rounds the outer corners of letter outlines into arcs.</summary>
internal static class SoftCorners
{
    /// <summary>A turn of the outline by more than about 30 degrees is a corner. This is the cosine of that angle.</summary>
    private const float Sharp = 0.87f;

    /// <summary>
    /// A corner that an arc replaces. At is the distance from the start of the contour to the corner. Reach is the distance from the corner
    /// to both ends of the arc. Weight is the weight of the conic curve that draws the arc.
    /// </summary>
    private record struct Corner(float At, float Reach, float Weight, SKPoint Place);

    public static SKPath Of(SKPath letter, float radius)
    {
        if (radius <= 0) return letter;
        using var soft = new SKPathBuilder { FillType = letter.FillType };
        using var contour = new SKPathMeasure(letter, forceClosed: true);
        do AddContour(soft, contour, Corners(letter, contour, radius));
        while (contour.NextContour());
        return soft.Detach();
    }

    private static void AddContour(SKPathBuilder soft, SKPathMeasure contour, List<Corner> corners)
    {
        var length = contour.Length;
        if (corners.Count == 0) contour.GetSegment(0, length, soft, startWithMoveTo: true);
        else soft.MoveTo(ArcEnd(corners[0]));
        for (var i = 0; i < corners.Count; i++)
        {
            var from = corners[i];
            var to = corners[(i + 1) % corners.Count];
            var start = from.At + from.Reach;
            var end = to.At - to.Reach;
            // The last stretch ends at the first corner. On the way, it passes the start of the contour.
            if (i == corners.Count - 1) end += length;
            AddStretch(soft, contour, start, end);
            soft.ConicTo(to.Place, ArcEnd(to), to.Weight);
        }
        soft.Close();

        SKPoint ArcEnd(Corner corner) => contour.GetPosition((corner.At + corner.Reach) % length);
    }

    /// <summary>Adds the part of the contour between two distances. A distance beyond the contour's length goes on at its start.</summary>
    private static void AddStretch(SKPathBuilder soft, SKPathMeasure contour, float start, float end)
    {
        var length = contour.Length;
        if (start < length) contour.GetSegment(start, Math.Min(end, length), soft, startWithMoveTo: false);
        if (end > length) contour.GetSegment(Math.Max(start - length, 0), end - length, soft, startWithMoveTo: false);
    }

    private static List<Corner> Corners(SKPath letter, SKPathMeasure contour, float radius)
    {
        const float step = 0.5f;
        List<Corner> corners = [];
        var before = DirectionAt(contour, 0);
        for (var at = 0f; at < contour.Length; at += step)
        {
            var end = Math.Min(at + step, contour.Length);
            var after = DirectionAt(contour, end);
            if (Dot(before, after) < Sharp && Find(letter, contour, at, end, radius) is { } corner) corners.Add(corner);
            before = after;
        }
        LimitReaches(corners, contour.Length);
        return corners;
    }

    /// <summary>
    /// Shortens the arcs, so that two neighbouring arcs do not meet. Each may take less than half of the stretch between them.
    /// </summary>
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

    /// <summary>
    /// Finds the exact place of a corner between two distances. Returns null when the outline is only a tight curve there, or when the
    /// corner is an inner corner of the letter.
    /// </summary>
    private static Corner? Find(SKPath letter, SKPathMeasure contour, float from, float to, float radius)
    {
        var before = DirectionAt(contour, from);
        var after = DirectionAt(contour, to);
        // Each round keeps the half with the sharper turn. After 8 rounds, the corner is known to a small fraction of a pixel.
        for (var i = 0; i < 8; i++)
        {
            var middle = (from + to) / 2;
            var direction = DirectionAt(contour, middle);
            var firstHalfIsSharper = Dot(before, direction) < Dot(direction, after);
            if (firstHalfIsSharper)
            {
                to = middle;
                after = direction;
            }
            else
            {
                from = middle;
                before = direction;
            }
        }
        var cosine = Dot(before, after);
        if (cosine > Sharp) return null;
        var place = contour.GetPosition(from % contour.Length);
        // At an outer corner, the outline turns towards the inside of the letter. So a point a little further that way is inside.
        var inwards = after - before;
        if (!letter.Contains(place.X + inwards.X * 0.2f, place.Y + inwards.Y * 0.2f)) return null;
        // The reach is the radius times the tangent of half the turn, and the weight is the cosine of half the turn.
        // The lower limits prevent a division by 0 and the root of a negative number at a turn by 180 degrees.
        var reach = radius * MathF.Sqrt((1 - cosine) / Math.Max(1 + cosine, 1e-3f));
        var weight = MathF.Sqrt(Math.Max(1 + cosine, 0) / 2);
        return new(from, reach, weight, place);
    }

    /// <summary>The outline is closed, so a distance beyond its end counts on from its start.</summary>
    private static SKPoint DirectionAt(SKPathMeasure contour, float at) => contour.GetTangent(at % contour.Length);
    private static float Dot(SKPoint a, SKPoint b) => a.X * b.X + a.Y * b.Y;
}
