/*
 * Stores a colour in four bytes and converts to and from the float Color without an explicit cast.
 * Blending works on the bytes themselves, and equality is exact.
 */
namespace Kelvo.Engine;

/// <summary>A colour of 8 bits a part. A float part is clamped to 0 to 1 and multiplied by 255; fractions are cut off.</summary>
public struct Color32(byte r, byte g, byte b, byte a = 255) : IEquatable<Color32>
{
    public byte r = r, g = g, b = b, a = a;

    public static Color32 Lerp(Color32 x, Color32 y, float t)
    {
        t = Mathf.Clamp01(t);
        // The difference is an int and may be negative. With t from 0 to 1 the sum stays between p
        // and q: 200 to 100 at 0.25 gives 175.
        byte Part(byte p, byte q) => (byte)(p + (q - p) * t);
        return new(Part(x.r, y.r), Part(x.g, y.g), Part(x.b, y.b), Part(x.a, y.a));
    }

    public static implicit operator Color(Color32 c) => new(c.r / 255f, c.g / 255f, c.b / 255f, c.a / 255f);
    public static implicit operator Color32(Color c) => new(Byte(c.r), Byte(c.g), Byte(c.b), Byte(c.a));

    public static bool operator ==(Color32 x, Color32 y) => x.Equals(y);
    public static bool operator !=(Color32 x, Color32 y) => !x.Equals(y);
    public readonly bool Equals(Color32 o) => r == o.r && g == o.g && b == o.b && a == o.a;
    public override readonly bool Equals(object? other) => other is Color32 c && Equals(c);
    public override readonly int GetHashCode() => r | g << 8 | b << 16 | a << 24;
    public override readonly string ToString() => $"#{r:x2}{g:x2}{b:x2}{a:x2}";

    /// <summary>
    /// Only a part of 1 or more gives 255; 0.5 gives 127.5, which is cut to 127.
    /// </summary>
    private static byte Byte(float part) => (byte)(Mathf.Clamp01(part) * 255);
}
