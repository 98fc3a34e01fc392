using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// A rectangle of whole numbers. It may be flipped, with xMin above xMax or yMin above yMax. The members ending in Abs give the edges of a
/// flipped rectangle in the right order.
/// In a region of pixels, xMax is the first column outside and yMax the first row outside, so w and h count the pixels.
/// </summary>
public struct IntRect(int x, int y, int w, int h) : IEquatable<IntRect>
{
    public int xMin = x, xMax = x + w, yMin = y, yMax = y + h;

    /// <summary>This is false only for a default rectangle that has not encapsulated anything yet.</summary>
    public bool initialized = true;

    public int x { readonly get => xMin; set => Move(value - xMin, 0); }
    public int y { readonly get => yMin; set => Move(0, value - yMin); }
    public int w { readonly get => xMax - xMin; set => xMax = xMin + value; }
    public int h { readonly get => yMax - yMin; set => yMax = yMin + value; }
    public int width { readonly get => w; set => w = value; }
    public int height { readonly get => h; set => h = value; }

    public readonly int xMid => (xMin + xMax) / 2;
    public readonly int yMid => (yMin + yMax) / 2;
    public readonly int xMinAbs => Math.Min(xMin, xMax);
    public readonly int xMaxAbs => Math.Max(xMin, xMax);
    public readonly int yMinAbs => Math.Min(yMin, yMax);
    public readonly int yMaxAbs => Math.Max(yMin, yMax);
    public readonly int wAbs => xMaxAbs - xMinAbs;
    public readonly int hAbs => yMaxAbs - yMinAbs;
    public readonly int area => wAbs * hAbs;
    public readonly Vector2i size => new(w, h);
    public readonly Vector2 extents => new(w * 0.5f, h * 0.5f);
    public readonly Vector2i min => new(xMin, yMin);
    public readonly Vector2i max => new(xMax, yMax);

    /// <summary>Makes room for a point. The point may then lie at xMax or yMax, and so outside the region of pixels.</summary>
    public void Encapsulate(Vector2i v) => Encapsulate(v.x, v.y);
    public void Encapsulate(int x, int y) => Encapsulate(new IntRect(x, y, 0, 0));

    public void Encapsulate(IntRect r)
    {
        if (!initialized)
        {
            this = r;
            initialized = true;
            return;
        }
        xMin = Math.Min(xMin, r.xMin);
        xMax = Math.Max(xMax, r.xMax);
        yMin = Math.Min(yMin, r.yMin);
        yMax = Math.Max(yMax, r.yMax);
    }

    public void Expand(int d) => Expand(d, d);
    public void Expand(Vector2i v) => Expand(v.x, v.y);
    public void Expand(int dx, int dy)
    {
        xMin -= dx;
        xMax += dx;
        yMin -= dy;
        yMax += dy;
    }

    public void Move(Vector2i v) => Move(v.x, v.y);
    public void Move(int dx, int dy)
    {
        xMin += dx;
        xMax += dx;
        yMin += dy;
        yMax += dy;
    }

    public static implicit operator IntRect(Rect r) => new((int)r.x, (int)r.y, (int)r.width, (int)r.height);
    public static implicit operator Rect(IntRect r) => new(r.xMin, r.yMin, r.w, r.h);

    public static bool operator ==(IntRect a, IntRect b) => a.Equals(b);
    public static bool operator !=(IntRect a, IntRect b) => !a.Equals(b);
    public readonly bool Equals(IntRect o) => xMin == o.xMin && xMax == o.xMax && yMin == o.yMin && yMax == o.yMax;
    public override readonly bool Equals(object? other) => other is IntRect r && Equals(r);
    public override readonly int GetHashCode() => xMin ^ yMin ^ xMax ^ yMax;
    public override readonly string ToString() => FormattableString.Invariant($"IntRect({xMin}, {yMin}, {w}, {h})");
}
