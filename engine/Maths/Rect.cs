/*
 * Keeps a corner and a size, and works out the far edges and the centre from them on each read.
 * The edge setters change the size, while Position and Center move the rectangle and keep its
 * size. Comparisons have no tolerance.
 */
namespace Kelvo.Engine;

/// <summary>A rectangle by its lower left corner and its size. Setting one edge leaves the opposite edge where it is.</summary>
public struct Rect(float x, float y, float width, float height) : IEquatable<Rect>
{
    public float x = x, y = y, width = width, height = height;

    public Rect(Vector2 corner, Vector2 size) : this(corner.x, corner.y, size.x, size.y) { }

    /// <summary>
    /// The edges are not sorted: an xMax below xMin gives a negative width, and no point then
    /// passes Contains.
    /// </summary>
    public static Rect MinMax(float xMin, float yMin, float xMax, float yMax) => new(xMin, yMin, xMax - xMin, yMax - yMin);

    /// <summary>
    /// The width is changed first because it needs the old x. With x 2 and width 5, setting 4 gives
    /// width 3, so XMax stays 7.
    /// </summary>
    public float XMin { readonly get => x; set { width += x - value; x = value; } }
    public float YMin { readonly get => y; set { height += y - value; y = value; } }
    public float XMax { readonly get => x + width; set => width = value - x; }
    public float YMax { readonly get => y + height; set => height = value - y; }

    public Vector2 Min { readonly get => new(x, y); set { XMin = value.x; YMin = value.y; } }
    public Vector2 Max { readonly get => new(XMax, YMax); set { XMax = value.x; YMax = value.y; } }
    public Vector2 Position { readonly get => new(x, y); set { x = value.x; y = value.y; } }
    public Vector2 Size { readonly get => new(width, height); set { width = value.x; height = value.y; } }
    /// <summary>
    /// The setter uses the current size, so setting Size afterwards moves the centre again.
    /// </summary>
    public Vector2 Center { readonly get => new(x + width / 2, y + height / 2); set { x = value.x - width / 2; y = value.y - height / 2; } }

    /// <summary>The corners 0 to 3 go clockwise from the lower left one.</summary>
    public readonly Vector2 Corner(int number) => number switch
    {
        0 => new(x, y),
        1 => new(x, YMax),
        2 => new(XMax, YMax),
        _ => new(XMax, y),
    };

    /// <summary>The left and lower edges count as inside, the right and upper edges do not.</summary>
    public readonly bool Contains(Vector2 p) => p.x >= XMin && p.x < XMax && p.y >= YMin && p.y < YMax;
    /// <summary>
    /// Rectangles that only share an edge do not overlap: 0 to 2 and 2 to 4 fail the strict
    /// comparison.
    /// </summary>
    public readonly bool Overlaps(Rect o) => o.XMax > XMin && o.XMin < XMax && o.YMax > YMin && o.YMin < YMax;

    public static bool operator ==(Rect a, Rect b) => a.x == b.x && a.y == b.y && a.width == b.width && a.height == b.height;
    public static bool operator !=(Rect a, Rect b) => !(a == b);
    /// <summary>
    /// Unlike ==, float.Equals takes NaN as equal to NaN, so a rectangle that holds NaN still
    /// equals itself.
    /// </summary>
    public readonly bool Equals(Rect o) => x.Equals(o.x) && y.Equals(o.y) && width.Equals(o.width) && height.Equals(o.height);
    public override readonly bool Equals(object? other) => other is Rect r && Equals(r);
    public override readonly int GetHashCode() => HashCode.Combine(x, y, width, height);
    public override readonly string ToString() => FormattableString.Invariant($"({x:0.###}, {y:0.###}, {width:0.###}, {height:0.###})");
}
