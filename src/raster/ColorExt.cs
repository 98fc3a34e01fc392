/*
 * Changes, combines, compares and summarises colours, with parts as floats or as bytes. The
 * methods return a new value and leave their arguments as they were. Min and Max go through the
 * two Pick methods, which start from the first colour and so throw on an empty array. Both
 * Grayscale methods for colours share one float formula and keep alpha.
 */
using System.Runtime.CompilerServices;
using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Colour arithmetic on all four parts. Float parts are never clamped, 8-bit parts wrap around.</summary>
public static class ColorExt
{
    public static Color SetR(this Color c, float v) => c with { r = v };
    public static Color SetG(this Color c, float v) => c with { g = v };
    public static Color SetB(this Color c, float v) => c with { b = v };
    public static Color SetA(this Color c, float v) => c with { a = v };
    public static Color32 SetR(this Color32 c, byte v) => c with { r = v };
    public static Color32 SetG(this Color32 c, byte v) => c with { g = v };
    public static Color32 SetB(this Color32 c, byte v) => c with { b = v };
    public static Color32 SetA(this Color32 c, byte v) => c with { a = v };

    public static Color Add(this Color c1, Color c0) => c1 + c0;
    public static Color Subtract(this Color c1, Color c0) => c1 - c0;
    public static Color Multiply(this Color c, Color f) => c * f;
    public static Color Multiply(this Color c, float f) => c * f;

    /// <summary>
    /// 200 + 100 is 300, which wraps around to 44.
    /// </summary>
    public static Color32 Add(this Color32 c1, Color32 c0) =>
        new((byte)(c1.r + c0.r), (byte)(c1.g + c0.g), (byte)(c1.b + c0.b), (byte)(c1.a + c0.a));

    public static Color32 Subtract(this Color32 c1, Color32 c0) =>
        new((byte)(c1.r - c0.r), (byte)(c1.g - c0.g), (byte)(c1.b - c0.b), (byte)(c1.a - c0.a));

    /// <summary>
    /// 255 stands for one here, so the result can't exceed either factor and does not wrap around.
    /// The division rounds down: 128 * 128 / 255 gives 64.
    /// </summary>
    public static Color32 Multiply(this Color32 c, Color32 f) =>
        new((byte)(c.r * f.r / 255), (byte)(c.g * f.g / 255), (byte)(c.b * f.b / 255), (byte)(c.a * f.a / 255));

    // The cast to int makes large results wrap around. A direct cast from float to byte would not do so on every processor.
    public static Color32 Multiply(this Color32 c, float f) =>
        new((byte)(int)(c.r * f), (byte)(int)(c.g * f), (byte)(int)(c.b * f), (byte)(int)(c.a * f));

    /// <summary>
    /// Multiplies before it divides, so 100 * 1 / 3 gives 33 and not 0. The product is a long
    /// because a part times a large n would overflow an int. A d of zero throws.
    /// </summary>
    public static Color32 Multiply(this Color32 c, int n, int d) =>
        new((byte)((long)c.r * n / d), (byte)((long)c.g * n / d), (byte)((long)c.b * n / d), (byte)((long)c.a * n / d));

    // Old code may be compiled for either form.
    public static bool SameAs(this Color c0, Color c1) => SameAs(c0, in c1);
    /// <summary>
    /// Compares exactly, without tolerance, so a colour with a NaN part does not even equal itself.
    /// </summary>
    public static bool SameAs(this Color c0, in Color c1) => c0.r == c1.r && c0.g == c1.g && c0.b == c1.b && c0.a == c1.a;
    public static bool SameAs(this Color32 c0, Color32 c1) => ToRGBA(c0) == ToRGBA(c1);
    public static bool SameAs(this Color32 c0, in Color32 c1) => ToRGBA(c0) == ToRGBA(c1);

    public static Color Sum(this Color[] colors)
    {
        var sum = default(Color);
        foreach (var c in colors) sum += c;
        return sum;
    }

    /// <summary>
    /// Each part wraps around through Add, so two parts of 200 give 144.
    /// </summary>
    public static Color32 Sum(this Color32[] colors)
    {
        var sum = default(Color32);
        foreach (var c in colors) sum = sum.Add(c);
        return sum;
    }

    /// <summary>Without any colours, every part of the result is NaN.</summary>
    public static Color Average(this Color[] colors)
    {
        var sum = colors.Sum();
        var n = colors.Length;
        return new(sum.r / n, sum.g / n, sum.b / n, sum.a / n);
    }

    /// <summary>Without any colours, the result is transparent.</summary>
    public static Color32 Average(this Color32[] colors)
    {
        // Sums in long, as Sum would wrap around at 256 and spoil the average. The division below
        // rounds down, so 1 and 2 average to 1.
        long r = 0, g = 0, b = 0, a = 0;
        var n = Math.Max(1, colors.Length);
        foreach (var c in colors)
        {
            r += c.r;
            g += c.g;
            b += c.b;
            a += c.a;
        }
        return new((byte)(r / n), (byte)(g / n), (byte)(b / n), (byte)(a / n));
    }

    /// <summary>
    /// Takes the lowest value of each part separately, so the result may be none of the given colours. A NaN does not count, except in the
    /// first colour.
    /// </summary>
    public static Color Min(this Color[] colors) => Pick(colors, static (part, best) => part < best);
    public static Color Max(this Color[] colors) => Pick(colors, static (part, best) => part > best);

    public static Color32 Min(this Color32[] colors) => Pick(colors, Math.Min);
    public static Color32 Max(this Color32[] colors) => Pick(colors, Math.Max);

    /// <summary>Red in the lowest byte, alpha in the highest.</summary>
    public static int ToRGBA(this Color32 c) => Unsafe.BitCast<Color32, int>(c);
    /// <summary>
    /// The reverse of ToRGBA: 513, which is 1 + 2 * 256, gives red 1, green 2, and zero for blue
    /// and alpha.
    /// </summary>
    public static Color32 FromRGBA(int i) => Unsafe.BitCast<int, Color32>(i);

    /// <summary>
    /// In each weighted mode the weights add up to 1, so a grey input keeps its value, apart from
    /// float rounding. Pure red gives 0.5 for Lightness, 0.21 for Luminosity, about 0.49 for
    /// Perceived and 0.299 for W3C. Any other mode takes the plain mean.
    /// </summary>
    public static float Grayscale(float r, float g, float b, GrayscaleMode mode) => mode switch
    {
        GrayscaleMode.Lightness => (Math.Max(Math.Max(r, g), b) + Math.Min(Math.Min(r, g), b)) * 0.5f,
        GrayscaleMode.Luminosity => 0.21f * r + 0.72f * g + 0.07f * b,
        GrayscaleMode.Perceived => MathF.Sqrt(0.241f * (r * r) + 0.691f * (g * g) + 0.068f * (b * b)),
        GrayscaleMode.W3C => 0.299f * r + 0.587f * g + 0.114f * b,
        _ => (r + g + b) / 3,
    };

    public static Color Grayscale(this Color c, GrayscaleMode mode)
    {
        var gray = Grayscale(c.r, c.g, c.b, mode);
        return new(gray, gray, gray, c.a);
    }

    public static Color32 Grayscale(this Color32 c, GrayscaleMode mode)
    {
        // The formula gets parts from 0 to 1. The cast cuts off the fraction, so pure red with
        // Lightness, 127.5, becomes 127.
        var gray = (byte)(Grayscale(c.r / 255f, c.g / 255f, c.b / 255f, mode) * 255);
        return new(gray, gray, gray, c.a);
    }

    private static Color Pick(Color[] colors, Func<float, float, bool> better)
    {
        // Starting from a zero colour instead would make Min return 0 for positive parts.
        var best = colors[0];
        foreach (var c in colors)
        {
            if (better(c.r, best.r)) best.r = c.r;
            if (better(c.g, best.g)) best.g = c.g;
            if (better(c.b, best.b)) best.b = c.b;
            if (better(c.a, best.a)) best.a = c.a;
        }
        return best;
    }

    private static Color32 Pick(Color32[] colors, Func<byte, byte, byte> better)
    {
        var best = colors[0];
        foreach (var c in colors) best = new(better(c.r, best.r), better(c.g, best.g), better(c.b, best.b), better(c.a, best.a));
        return best;
    }
}
