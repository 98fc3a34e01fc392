/*
 * Checks the whole-pixel types that carry coordinates and boxes: how float vectors and rectangles
 * become integers, and how edges, sizes and midpoints follow from each other. The tests share no
 * state, and each builds its own value, changes it through setters or Encapsulate, and compares
 * several properties at once as a tuple.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace JollyDish.Tests.Raster;

public sealed class GeometryTests
{
    /// <summary>
    /// Halves go to the even neighbour, so 2.5 gives 2 while 3.5 gives 4.
    /// </summary>
    [Theory]
    [InlineData(2.5f, -1.5f, 2, -2)]
    [InlineData(0.49f, 0.51f, 0, 1)]
    [InlineData(3.5f, -0.5f, 4, 0)]
    public void Vectors_round_to_the_nearest_pixel(float x, float y, int px, int py) =>
        Assert.Equal(new Vector2i(px, py), (Vector2i)new Vector2(x, y));

    [Fact]
    public void Vectors_measure_and_hash()
    {
        var v = new Vector2i(3, 4);
        Assert.Equal((5f, 25, 103, "Vector2i(3, 4)"), (v.magnitude, v.sqrMagnitude, v.GetHashCode(), v.ToString()));
    }

    [Fact]
    public void Setters_move_the_edges_that_they_name()
    {
        var r = new IntRect(2, 3, 4, 5);
        Assert.Equal((6, 8, 4, 5, "IntRect(2, 3, 4, 5)"), (r.xMax, r.yMax, r.xMid, r.yMid, r.ToString()));
        // Setting x shifts the whole box and keeps the width of 4; setting w leaves xMin alone and
        // moves xMax.
        r.x = 10;
        Assert.Equal((10, 14), (r.xMin, r.xMax));
        r.w = 1;
        Assert.Equal((10, 11), (r.xMin, r.xMax));
    }

    [Fact]
    public void Flipped_rectangles_read_the_right_way_round()
    {
        // Reversed edges keep a negative w of 1 - 5 = -4, while the Abs members and the area (4 *
        // 3) ignore the direction. The middle of -3 and 0 is -1.5 and comes out as -1.
        var r = new IntRect { xMin = 5, xMax = 1, yMin = -3, yMax = 0 };
        Assert.Equal((-4, 4, 1, 5, 12), (r.w, r.wAbs, r.xMinAbs, r.xMaxAbs, r.area));
        Assert.Equal(-1, r.yMid);
    }

    [Fact]
    public void A_box_grows_from_its_first_point()
    {
        // The first point replaces the default box instead of stretching it from (0, 0), so both
        // edges land on 7 and 9.
        var r = default(IntRect);
        r.Encapsulate(new Vector2i(7, 9));
        Assert.Equal((7, 7, 9, 9), (r.xMin, r.xMax, r.yMin, r.yMax));
        r.Encapsulate(3, 12);
        Assert.Equal((3, 7, 9, 12), (r.xMin, r.xMax, r.yMin, r.yMax));
        // Equality has to hold whatever initialized says; the edges decide.
        Assert.Equal(r, r with { initialized = false });
    }

    [Fact]
    public void Float_rectangles_are_cut_towards_zero()
    {
        // Position and size are cut separately before they are added: 1 + 2 gives an xMax of 3,
        // where cutting the sum 4.8 would give 4.
        IntRect r = new Rect(1.9f, -1.9f, 2.9f, 2.9f);
        Assert.Equal((1, 3, -1, 1), (r.xMin, r.xMax, r.yMin, r.yMax));
    }
}
