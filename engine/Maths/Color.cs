using System.Globalization;

namespace Kelvo.Engine;

/// <summary>
/// A colour whose parts usually go from 0 to 1. The alpha is not multiplied into the other parts. Unlike Equals, == accepts small
/// differences.
/// </summary>
public struct Color(float r, float g, float b, float a = 1) : IEquatable<Color>
{
    public float r = r, g = g, b = b, a = a;

    public static Color White => new(1, 1, 1);
    public static Color Black => new(0, 0, 0);
    public static Color Clear => default;
    public static Color Red => new(1, 0, 0);
    public static Color Green => new(0, 1, 0);
    public static Color Blue => new(0, 0, 1);
    public static Color Yellow => new(1, 1, 0);
    public static Color Cyan => new(0, 1, 1);
    public static Color Magenta => new(1, 0, 1);
    public static Color Gray => new(0.5f, 0.5f, 0.5f);

    public float this[int index]
    {
        readonly get => ((Vector4)this)[index];
        set
        {
            Vector4 parts = this;
            parts[index] = value;
            this = parts;
        }
    }

    public readonly Color WithAlpha(float alpha) => new(r, g, b, alpha);

    /// <summary>Takes a change of this colour back, except in the parts that have changed once more since.</summary>
    public readonly Color Undo(Color changed, Color before) => new(
        r == changed.r ? before.r : r,
        g == changed.g ? before.g : g,
        b == changed.b ? before.b : b,
        a == changed.a ? before.a : a);

    public static Color Lerp(Color x, Color y, float t) => LerpUnclamped(x, y, Mathf.Clamp01(t));
    public static Color LerpUnclamped(Color x, Color y, float t) => x + (y - x) * t;

    /// <summary>The text is "#rgb", "#rgba", "#rrggbb" or "#rrggbbaa".</summary>
    public static bool TryParse(string? text, out Color color)
    {
        color = White;
        if (text is not ['#', .. var hex]) return false;
        if (hex.Length is 3 or 4) hex = string.Concat(hex.SelectMany(c => new[] { c, c }));
        if (hex.Length == 6) hex += "ff";
        if (hex.Length != 8 || !uint.TryParse(hex, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var v)) return false;
        color = new Color32((byte)(v >> 24), (byte)(v >> 16), (byte)(v >> 8), (byte)v);
        return true;
    }

    /// <summary>Hue, saturation and value, each 0 to 1.</summary>
    public readonly (float h, float s, float v) ToHsv()
    {
        var max = MathF.Max(r, MathF.Max(g, b));
        var min = MathF.Min(r, MathF.Min(g, b));
        var range = max - min;
        if (range == 0) return (0, 0, max);
        float sixths;
        if (max == r) sixths = (g - b) / range;
        else if (max == g) sixths = 2 + (b - r) / range;
        else sixths = 4 + (r - g) / range;
        return (Mathf.Repeat(sixths / 6, 1), max == 0 ? 0 : range / max, max);
    }

    public static Color FromHsv(float h, float s, float v, float a = 1)
    {
        return new(Part(5), Part(3), Part(1), a);

        // The shifts 5, 3 and 1 set red, green and blue a third of the circle of hues apart.
        float Part(float shift)
        {
            var place = Mathf.Repeat(h * 6 + shift, 6);
            // Each part of the colour is lowest from place 1 to 3 and full from 4 to 6. From 0 to 1 and from 3 to 4 it changes evenly.
            var fade = Math.Clamp(MathF.Min(place, 4 - place), 0, 1);
            return v - v * s * fade;
        }
    }

    public static Color operator +(Color x, Color y) => new(x.r + y.r, x.g + y.g, x.b + y.b, x.a + y.a);
    public static Color operator -(Color x, Color y) => new(x.r - y.r, x.g - y.g, x.b - y.b, x.a - y.a);
    public static Color operator *(Color x, Color y) => new(x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a);
    public static Color operator *(Color x, float k) => new(x.r * k, x.g * k, x.b * k, x.a * k);
    public static bool operator ==(Color x, Color y) => (Vector4)x == (Vector4)y;
    public static bool operator !=(Color x, Color y) => !(x == y);
    public static implicit operator Vector4(Color c) => new(c.r, c.g, c.b, c.a);
    public static implicit operator Color(Vector4 v) => new(v.x, v.y, v.z, v.w);

    public readonly bool Equals(Color o) => r.Equals(o.r) && g.Equals(o.g) && b.Equals(o.b) && a.Equals(o.a);
    public override readonly bool Equals(object? other) => other is Color c && Equals(c);
    public override readonly int GetHashCode() => HashCode.Combine(r, g, b, a);
    public override readonly string ToString() => FormattableString.Invariant($"({r:0.###}, {g:0.###}, {b:0.###}, {a:0.###})");
}
