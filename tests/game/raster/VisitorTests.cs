/*
 * Tests the methods of Pixmap that walk over pixels: Apply, Scan and ScanPerimeter, over the whole
 * map or a region. Most maps come from PixmapTests.Numbered, so the list of visited values shows
 * both the place and the order of each visit. Scans whose callback answers true or false can end
 * early, which the last test counts.
 */
using Kelvo.Legacy.ToolKit;

namespace JollyDish.Tests.Raster;

public sealed class VisitorTests
{
    [Fact]
    public void Apply_replaces_pixels_row_by_row()
    {
        var map = new Pixmap<int>(3, 2);
        map.Apply((x, y, v) => x + 10 * y);
        Assert.Equal([0, 1, 2, 10, 11, 12], map.pixels);
    }

    /// <summary>
    /// A negative width extends to the left, so x 3 with width -2 covers columns 1 and 2. From -5 a
    /// width of 6 and a height of 7 reach just column 0 of rows 0 and 1.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 10, 10, "11 12 13 21 22 23")]
    [InlineData(3, 0, -2, 1, "1 2")]
    [InlineData(-5, -5, 6, 7, "0 10")]
    [InlineData(4, 0, 3, 3, "")]
    [InlineData(0, 3, 3, 3, "")]
    public void A_region_is_cut_to_the_map(int x, int y, int w, int h, string visited)
    {
        var seen = new List<int>();
        PixmapTests.Numbered(4, 3).Scan((_, _, v) => seen.Add(v), new(x, y, w, h));
        Assert.Equal(visited, string.Join(" ", seen));
    }

    /// <summary>
    /// The order is top row, bottom row, then left and right pixel of each row between. Nothing
    /// removes repeats: a single row is visited twice, and in a single column the pixels between
    /// count as both left and right.
    /// </summary>
    [Theory]
    [InlineData(4, 3, "0 1 2 3 20 21 22 23 10 13")]
    [InlineData(2, 2, "0 1 10 11")]
    [InlineData(3, 1, "0 1 2 0 1 2")]
    [InlineData(1, 4, "0 30 10 20 10 20")]
    [InlineData(0, 4, "")]
    public void The_border_is_two_rows_and_the_columns_between(int w, int h, string visited)
    {
        var seen = new List<int>();
        PixmapTests.Numbered(w, h).ScanPerimeter(seen.Add);
        Assert.Equal(visited, string.Join(" ", seen));
    }

    [Fact]
    public void A_region_has_a_border_too()
    {
        var seen = new List<int>();
        PixmapTests.Numbered(10, 10).ScanPerimeter((_, _, v) => seen.Add(v), new(1, 1, 3, 3));
        Assert.Equal([11, 12, 13, 31, 32, 33, 21, 23], seen);
    }

    [Fact]
    public void Tests_stop_at_the_first_answer()
    {
        var calls = 0;
        var map = PixmapTests.Numbered(4, 3);
        // The second argument is the answer that ends the scan. With true it asks whether some
        // pixel passes, here after the third; with false, whether all do.
        Assert.True(map.Scan(v => ++calls > 0 && v == 2, true));
        Assert.Equal(3, calls);
        Assert.True(map.Scan(v => v < 100, false));
        // In a map of 4 by 3 the value 11 is pixel (1, 1), which is not on the border.
        Assert.False(map.ScanPerimeter(v => v == 11, true));
        // An empty map gives no answer that could end the scan, so the result is the opposite of
        // the one sought.
        Assert.False(new Pixmap<int>().Scan(v => true, true));
        Assert.True(new Pixmap<int>().Scan(v => false, false));
    }
}
