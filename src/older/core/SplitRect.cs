using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>
/// Cuts rectangles apart. W cuts off a part on the left, H cuts off a part at the bottom, and WH does both. The given width or height is
/// the size of the part that is cut off. With wEnd or hEnd, it is the size of the rest.
/// </summary>
public static class SplitRect
{
    public static void W(Rect src, out Rect r0, out Rect r1, float w, bool wEnd = false)
    {
        r1 = src;
        r0 = W0(ref r1, w, wEnd);
    }

    public static void H(Rect src, out Rect r0, out Rect r1, float h, bool hEnd = false)
    {
        r1 = src;
        r0 = H0(ref r1, h, hEnd);
    }

    public static void WH(Rect src, out Rect r00, out Rect r10, out Rect r01, out Rect r11, float w, float h, bool wEnd = false,
        bool hEnd = false)
    {
        H(src, out var lower, out var upper, h, hEnd);
        W(lower, out r00, out r10, w, wEnd);
        W(upper, out r01, out r11, w, wEnd);
    }

    /// <summary>Takes the left strip off the rectangle.</summary>
    public static Rect W0(ref Rect src, float w, bool wEnd = false)
    {
        if (wEnd) w = src.width - w;
        var strip = src with { width = w };
        src = src with { x = src.x + w, width = src.width - w };
        return strip;
    }

    /// <summary>Takes the right strip off the rectangle.</summary>
    public static Rect W1(ref Rect src, float w, bool wEnd = false)
    {
        if (wEnd) w = src.width - w;
        var strip = src with { x = src.XMax - w, width = w };
        src = src with { width = src.width - w };
        return strip;
    }

    /// <summary>Takes the lower strip off the rectangle.</summary>
    public static Rect H0(ref Rect src, float h, bool hEnd = false)
    {
        if (hEnd) h = src.height - h;
        var strip = src with { height = h };
        src = src with { y = src.y + h, height = src.height - h };
        return strip;
    }

    /// <summary>Takes the upper strip off the rectangle.</summary>
    public static Rect H1(ref Rect src, float h, bool hEnd = false)
    {
        if (hEnd) h = src.height - h;
        var strip = src with { y = src.YMax - h, height = h };
        src = src with { height = src.height - h };
        return strip;
    }

    public static Rect Grow(Rect src, float x0, float y0, float x1, float y1) =>
        Rect.MinMax(src.XMin - x0, src.YMin - y0, src.XMax + x1, src.YMax + y1);

    public static Rect Grow(Rect src, float x, float y) => Grow(src, x, y, x, y);

    public static Rect Grow(Rect src, float v) => Grow(src, v, v, v, v);

    public static Rect Shrink(Rect src, float x0, float y0, float x1, float y1) => Grow(src, -x0, -y0, -x1, -y1);

    public static Rect Shrink(Rect src, float x, float y) => Grow(src, -x, -y);

    public static Rect Shrink(Rect src, float v) => Grow(src, -v);
}
