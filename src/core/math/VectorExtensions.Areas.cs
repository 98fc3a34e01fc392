/*
 * Measures, grows and converts Rect and Bounds values. The Encapsulate overloads all lead to the
 * one that takes two rectangles, and the Expand overloads to the one that takes dx and dy, so a
 * change there reaches the others. Conversion to Bounds relies on To3D of this class to add the
 * third dimension.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

public static partial class VectorExtensions
{
    public static Vector2 size(this Rect r) => r.Size;
    public static Vector2 extents(this Rect r) => r.Size * 0.5f;
    public static Vector2 min(this Rect r) => r.Min;
    public static Vector2 max(this Rect r) => r.Max;

    public static Rect Encapsulate(this Rect r, float x, float y) => r.Encapsulate(new Vector2(x, y));

    /// <summary>
    /// The point becomes a rectangle of size zero, so its minimum and maximum are both v and a
    /// point inside r changes nothing.
    /// </summary>
    public static Rect Encapsulate(this Rect r, Vector2 v) => r.Encapsulate(new Rect(v, Vector2.Zero));

    public static Rect Encapsulate(this Rect r, Rect other) =>
        Rect.MinMax(
            MathF.Min(r.XMin, other.XMin), MathF.Min(r.YMin, other.YMin),
            MathF.Max(r.XMax, other.XMax), MathF.Max(r.YMax, other.YMax));

    /// <summary>Moves every side outwards; negative amounts shrink.</summary>
    public static Rect Expand(this Rect r, float dx, float dy) => Rect.MinMax(r.XMin - dx, r.YMin - dy, r.XMax + dx, r.YMax + dy);

    public static Rect Expand(this Rect r, Vector2 v) => r.Expand(v.x, v.y);

    /// <summary>
    /// Each side moves by d, so an amount of 1 makes a 4 by 2 rectangle 6 by 4.
    /// </summary>
    public static Rect Expand(this Rect r, float d) => r.Expand(d, d);

    /// <summary>Gives a corner. An index of 0 chooses the lower side, an index of 1 the upper side.</summary>
    public static Vector2 vertex(this Rect r, int ix, int iy) => new(ix < 1 ? r.XMin : r.XMax, iy < 1 ? r.YMin : r.YMax);

    public static Vector3 vertex(this Bounds b, int ix, int iy, int iz) =>
        new(ix < 1 ? b.Min.x : b.Max.x, iy < 1 ? b.Min.y : b.Max.y, iz < 1 ? b.Min.z : b.Max.z);

    /// <summary>
    /// The centre gets cz as its z and the size gets sz, so by default the box is flat and lies at
    /// z = 0.
    /// </summary>
    public static Bounds ToBounds(this Rect r, float cz = 0, float sz = 0) => new(r.Center.To3D(cz), r.Size.To3D(sz));

    /// <summary>
    /// Drops z from both corner and size, so the depth of the box is lost.
    /// </summary>
    public static Rect ToRect(this Bounds b) => new(b.Min, b.Size);
}
