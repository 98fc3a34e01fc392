using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>Makes a friendly letter of a strict one.</summary>
internal static class SoftCorners
{
    /// <summary>The pen must leave this much of a piece. What is thinner keeps its corners: the ring of an å, an underscore.</summary>
    private const float LeastShare = 0.75f;

    public static SKPath Of(SKPath letter, float radius)
    {
        if (radius <= 0) return letter;
        using var all = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        foreach (var piece in Pieces(letter))
        {
            using var soft = Soften(piece, radius);
            all.AddPath(soft != null && Area(soft) > Area(piece) * LeastShare ? soft : piece);
            piece.Dispose();
        }
        return all.Detach();
    }

    /// <summary>Thins it and lets it grow again with a round pen: strokes keep their width.</summary>
    private static SKPath? Soften(SKPath piece, float radius)
    {
        using var pen = new SKPaint { IsStroke = true, StrokeWidth = radius * 2, StrokeJoin = SKStrokeJoin.Round };
        using var edge = pen.GetFillPath(piece);
        using var core = edge == null ? null : piece.Op(edge, SKPathOp.Difference);
        using var grown = core == null ? null : pen.GetFillPath(core);
        return grown == null ? null : core!.Op(grown, SKPathOp.Union);
    }

    /// <summary>What stands apart, such as accents, each with its holes.</summary>
    private static IEnumerable<SKPath> Pieces(SKPath letter)
    {
        List<SKPath> contours = [];
        using (var walk = new SKPathMeasure(letter, forceClosed: true))
            do
            {
                using var contour = new SKPathBuilder();
                walk.GetSegment(0, walk.Length, contour, startWithMoveTo: true);
                // Else the pen would leave a notch where it begins.
                contour.Close();
                contours.Add(contour.Detach());
            }
            while (walk.NextContour());
        while (contours.Count > 0)
        {
            var largest = contours.MaxBy(c => c.Bounds.Width * c.Bounds.Height)!.Bounds;
            using var piece = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
            foreach (var part in contours.Where(c => largest.Contains(c.Bounds))) piece.AddPath(part);
            contours.RemoveAll(c => largest.Contains(c.Bounds));
            yield return piece.Detach();
        }
    }

    private static int Area(SKPath path)
    {
        using var region = new SKRegion(path);
        using var rows = region.CreateRectIterator();
        var area = 0;
        while (rows.Next(out var row)) area += row.Width * row.Height;
        return area;
    }
}
