/*
 * Converts colours to and from hue, saturation and value through implicit casts. The Color32 casts
 * go through Color, whose two casts do the arithmetic. Casting back wraps hue and clamps
 * saturation and value itself, so Sanitize need not run first, but alpha passes through unclamped.
 */
using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Hue, saturation, value and alpha, each 0 to 1. Hue 0 is red, 1/3 green, 2/3 blue.</summary>
public struct ColorHSV(float h, float s, float v, float a)
{
    public float h = h, s = s, v = v, a = a;

    public void Sanitize()
    {
        h = Wrap(h);
        s = Mathf.Clamp01(s);
        v = Mathf.Clamp01(v);
        a = Mathf.Clamp01(a);
    }

    public static implicit operator ColorHSV(Color32 c) => (Color)c;

    public static implicit operator ColorHSV(Color c)
    {
        var max = Math.Max(Math.Max(c.r, c.g), c.b);
        var delta = max - Math.Min(Math.Min(c.r, c.g), c.b);
        // Grey and black leave here, because the divisions by delta below would fail.
        if (delta == 0) return new(0, 0, max, c.a);

        float hue;
        // Negative when blue exceeds green: (1, 0, 0.5) gives -1/12, which Wrap turns into 11/12.
        if (c.r == max) hue = (c.g - c.b) / (6 * delta);
        else if (c.g == max) hue = (c.b - c.r) / (6 * delta) + 1 / 3f;
        else hue = (c.r - c.g) / (6 * delta) + 2 / 3f;
        return new(Wrap(hue), delta / max, max, c.a);
    }

    public static implicit operator Color32(ColorHSV c) => (Color)c;

    public static implicit operator Color(ColorHSV c)
    {
        var s = Mathf.Clamp01(c.s);
        var v = Mathf.Clamp01(c.v);
        // The hue of a grey colour does not matter.
        if (s == 0) return new(v, v, v, c.a);
        var hue = Wrap(c.h) * 6;
        // Hue 0.25 becomes 1.5: sector 1, f 0.5, so full saturation and value give (0.5, 1, 0).
        var sector = (int)hue;
        var f = hue - sector;
        var p = v * (1 - s);
        var q = v * (1 - s * f);
        var t = v * (1 - s * (1 - f));
        return sector switch
        {
            0 => new(v, t, p, c.a),
            1 => new(q, v, p, c.a),
            2 => new(p, v, t, c.a),
            3 => new(p, q, v, c.a),
            4 => new(t, p, v, c.a),
            _ => new(v, p, q, c.a),
        };
    }

    /// <summary>
    /// The remainder keeps the sign of hue, so adding 1 lifts -0.25 to 0.75, and the second
    /// remainder brings 1.25 back to 0.25.
    /// </summary>
    private static float Wrap(float hue) => (hue % 1 + 1) % 1;
}
