using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>Turns an outline into distances to its edge, from which a shader draws sharp letters, outlines and shadows at any size.</summary>
internal static class DistanceField
{
    /// <summary>How far from the edge distances reach, in pixels: 0 is that far outside, 128 the edge, 255 that far inside.</summary>
    public const int Spread = 8;

    // Full speed from the first letter on: there are too few of them to become fast by themselves.
    private const MethodImplOptions Fast = MethodImplOptions.AggressiveOptimization;

    /// <summary>The outline lies in pixels, y down, inside width × height. Row 0 of the result is the bottom.</summary>
    [MethodImpl(Fast)]
    public static byte[] Draw(SKPath outline, int width, int height)
    {
        var nearest = new float[width * height];
        Array.Fill(nearest, Spread * Spread);
        Walk(outline, (a, b) => Approach(nearest, width, height, a, b));
        var inside = Coverage(outline, width, height);
        var field = new byte[width * height];
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
            {
                var i = y * width + x;
                var distance = MathF.Sqrt(nearest[i]) * (inside[i] > 127 ? 1 : -1);
                field[(height - 1 - y) * width + x] = (byte)Math.Clamp(128 + distance / Spread * 127.5f, 0, 255);
            }
        return field;
    }

    /// <summary>Lowers the squared distances around one straight piece of the edge.</summary>
    [MethodImpl(Fast)]
    private static void Approach(float[] nearest, int width, int height, SKPoint a, SKPoint b)
    {
        int left = Math.Max(0, (int)(MathF.Min(a.X, b.X) - Spread)), right = Math.Min(width - 1, (int)(MathF.Max(a.X, b.X) + Spread));
        int top = Math.Max(0, (int)(MathF.Min(a.Y, b.Y) - Spread)), bottom = Math.Min(height - 1, (int)(MathF.Max(a.Y, b.Y) + Spread));
        float dx = b.X - a.X, dy = b.Y - a.Y, length = dx * dx + dy * dy;
        for (var y = top; y <= bottom; y++)
            for (var x = left; x <= right; x++)
            {
                float px = x + 0.5f - a.X, py = y + 0.5f - a.Y;
                var along = length == 0 ? 0 : Mathf.Clamp01((px * dx + py * dy) / length);
                float ex = px - dx * along, ey = py - dy * along;
                ref var best = ref nearest[y * width + x];
                best = MathF.Min(best, ex * ex + ey * ey);
            }
    }

    private static unsafe byte[] Coverage(SKPath outline, int width, int height)
    {
        var pixels = new byte[width * height];
        fixed (byte* p = pixels)
        {
            using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul), (nint)p, width);
            using var paint = new SKPaint { IsAntialias = true };
            surface.Canvas.DrawPath(outline, paint);
        }
        return pixels;
    }

    /// <summary>The edge as short straight pieces.</summary>
    private static void Walk(SKPath path, Action<SKPoint, SKPoint> piece)
    {
        using var steps = path.CreateIterator(forceClose: true);
        Span<SKPoint> p = stackalloc SKPoint[4];
        for (var verb = steps.Next(p); verb != SKPathVerb.Done; verb = steps.Next(p))
        {
            if (verb == SKPathVerb.Line) piece(p[0], p[1]);
            if (verb is not (SKPathVerb.Quad or SKPathVerb.Conic or SKPathVerb.Cubic)) continue;
            var weight = verb == SKPathVerb.Conic ? steps.ConicWeight() : 1;
            var (from, count) = (p[0], Pieces(p[0], p[verb == SKPathVerb.Cubic ? 3 : 2]));
            for (var i = 1; i <= count; i++)
            {
                var to = verb == SKPathVerb.Cubic ? Cubic(p, (float)i / count) : Conic(p, weight, (float)i / count);
                piece(from, to);
                from = to;
            }
        }

        static int Pieces(SKPoint a, SKPoint b) => Math.Clamp((int)(SKPoint.Distance(a, b) / 2), 3, 12);
    }

    private static SKPoint Conic(ReadOnlySpan<SKPoint> p, float weight, float t)
    {
        float a = (1 - t) * (1 - t), b = 2 * t * (1 - t) * weight, c = t * t, sum = a + b + c;
        return new((p[0].X * a + p[1].X * b + p[2].X * c) / sum, (p[0].Y * a + p[1].Y * b + p[2].Y * c) / sum);
    }

    private static SKPoint Cubic(ReadOnlySpan<SKPoint> p, float t)
    {
        float s = 1 - t, a = s * s * s, b = 3 * s * s * t, c = 3 * s * t * t, d = t * t * t;
        return new(p[0].X * a + p[1].X * b + p[2].X * c + p[3].X * d, p[0].Y * a + p[1].Y * b + p[2].Y * c + p[3].Y * d);
    }
}
