using System.Numerics;
using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>
/// Turns the outline of a letter into a field of pixels, each with its distance to the edge of the letter. From these distances, a shader
/// draws sharp letters, outlines and shadows at any size.
/// </summary>
internal static class DistanceField
{
    /// <summary>
    /// The largest distance in pixels. A pixel with this distance is 0 outside the letter and 255 inside. A pixel on the edge is 128.
    /// </summary>
    public const int Spread = 8;

    /// <summary>For example, the centre of pixel 3 is at 3.5.</summary>
    private const float PixelCentre = 0.5f;

    // .NET only optimises a method after many calls, but these methods are called rarely. So they are optimised from the first call on.
    internal const MethodImplOptions Fast = MethodImplOptions.AggressiveOptimization;

    /// <summary>
    /// The outline is measured in pixels, with y downwards, and its parts must not overlap. It may reach beyond the field at the left and
    /// at the right, but not at the top or at the bottom. The result begins with the bottom row.
    /// </summary>
    [MethodImpl(Fast)]
    public static byte[] Draw(SKPath outline, int width, int height)
    {
        var nearest = new float[width * height];
        var crossed = new bool[width * height];
        Array.Fill(nearest, Spread * Spread);
        Walk(outline, (a, b) =>
        {
            LowerDistances(nearest, width, height, a, b);
            MarkCrossings(crossed, width, a, b);
        });
        var field = new byte[width * height];
        for (var y = 0; y < height; y++)
        {
            var inside = false;
            for (var x = 0; x < width; x++)
            {
                var i = y * width + x;
                if (crossed[i]) inside = !inside;
                var distance = MathF.Sqrt(nearest[i]) * (inside ? 1 : -1);
                field[(height - 1 - y) * width + x] = (byte)Math.Clamp(128 + distance / Spread * 127.5f, 0, 255);
            }
        }
        return field;
    }

    /// <summary>
    /// Marks the first pixel after each place where a piece of the edge crosses a row of pixels. At a marked pixel, Draw changes between
    /// outside and inside. Two crossings before the same pixel cancel each other out.
    /// </summary>
    [MethodImpl(Fast)]
    private static void MarkCrossings(bool[] crossed, int width, SKPoint a, SKPoint b)
    {
        var (low, high) = a.Y < b.Y ? (a, b) : (b, a);
        for (var y = (int)MathF.Ceiling(low.Y - PixelCentre); y + PixelCentre < high.Y; y++)
        {
            var x = low.X + (high.X - low.X) * (y + PixelCentre - low.Y) / (high.Y - low.Y);
            var first = Math.Max(0, (int)MathF.Ceiling(x - PixelCentre));
            var i = y * width + first;
            if (first < width) crossed[i] = !crossed[i];
        }
    }

    /// <summary>Lowers the squared distance of each pixel that is nearer to this piece of the edge than to all earlier pieces.</summary>
    [MethodImpl(Fast)]
    private static void LowerDistances(float[] nearest, int width, int height, SKPoint a, SKPoint b)
    {
        var left = Math.Max(0, (int)(MathF.Min(a.X, b.X) - Spread));
        var right = Math.Min(width - 1, (int)(MathF.Max(a.X, b.X) + Spread));
        var top = Math.Max(0, (int)(MathF.Min(a.Y, b.Y) - Spread));
        var bottom = Math.Min(height - 1, (int)(MathF.Max(a.Y, b.Y) + Spread));
        var dx = b.X - a.X;
        var dy = b.Y - a.Y;
        // The lower limit prevents a division by 0 for a piece without length.
        var lengthSquared = MathF.Max(dx * dx + dy * dy, 1e-12f);
        for (var y = top; y <= bottom; y++)
            for (var x = left; x <= right; x += Vector<float>.Count)
            {
                // Several neighbouring pixels are calculated at once. The last group of a row may repeat some pixels of the group before.
                // A group has at most 16 pixels, and no field is narrower than that.
                var first = Math.Min(x, width - Vector<float>.Count);
                var place = nearest.AsSpan(y * width + first, Vector<float>.Count);
                var px = Vector<float>.Indices + new Vector<float>(first + PixelCentre - a.X);
                var py = new Vector<float>(y + PixelCentre - a.Y);
                var along = Vector.Clamp((px * dx + py * dy) / lengthSquared, Vector<float>.Zero, Vector<float>.One);
                var ex = px - along * dx;
                var ey = py - along * dy;
                Vector.Min(new Vector<float>(place), ex * ex + ey * ey).CopyTo(place);
            }
    }

    /// <summary>Cuts the edge into short straight pieces and calls <paramref name="piece"/> for each of them.</summary>
    private static void Walk(SKPath path, Action<SKPoint, SKPoint> piece)
    {
        using var steps = path.CreateIterator(forceClose: true);
        Span<SKPoint> p = stackalloc SKPoint[4];
        for (var verb = steps.Next(p); verb != SKPathVerb.Done; verb = steps.Next(p))
        {
            if (verb == SKPathVerb.Line) piece(p[0], p[1]);
            if (verb is not (SKPathVerb.Quad or SKPathVerb.Conic or SKPathVerb.Cubic)) continue;
            var isCubic = verb == SKPathVerb.Cubic;
            // A quadratic curve is a conic curve with the weight 1.
            var weight = verb == SKPathVerb.Conic ? steps.ConicWeight() : 1;
            var from = p[0];
            var end = isCubic ? p[3] : p[2];
            var count = Pieces(from, end);
            for (var i = 1; i <= count; i++)
            {
                var share = (float)i / count;
                var to = isCubic ? Cubic(p, share) : Conic(p, weight, share);
                piece(from, to);
                from = to;
            }
        }

        // A piece is about two pixels long. Even a small curve has 3 pieces, and even a large one no more than 12.
        static int Pieces(SKPoint a, SKPoint b) => Math.Clamp((int)(SKPoint.Distance(a, b) / 2), 3, 12);
    }

    private static SKPoint Conic(ReadOnlySpan<SKPoint> p, float weight, float t)
    {
        var a = (1 - t) * (1 - t);
        var b = 2 * t * (1 - t) * weight;
        var c = t * t;
        var sum = a + b + c;
        return new((p[0].X * a + p[1].X * b + p[2].X * c) / sum, (p[0].Y * a + p[1].Y * b + p[2].Y * c) / sum);
    }

    private static SKPoint Cubic(ReadOnlySpan<SKPoint> p, float t)
    {
        var s = 1 - t;
        var a = s * s * s;
        var b = 3 * s * s * t;
        var c = 3 * s * t * t;
        var d = t * t * t;
        return new(p[0].X * a + p[1].X * b + p[2].X * c + p[3].X * d, p[0].Y * a + p[1].Y * b + p[2].Y * c + p[3].Y * d);
    }
}
