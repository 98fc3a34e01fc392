/*
 * Checks copying between maps, cutting out regions with margins, and finding the region worth
 * keeping. Most maps come from PixmapTests.Numbered, whose pixels hold 10 * y + x, so an expected
 * value tells where it was copied from. Positions outside a map are legal throughout: Blit skips
 * them and Extract fills them with a given value or zero.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace JollyDish.Tests.Raster;

public sealed class CopyingTests
{
    [Theory]
    [InlineData(-1, -1, "11 12 21 22")]
    [InlineData(1, 1, "-1 -1 -1 0")]
    [InlineData(2, 0, "-1 -1 -1 -1")]
    [InlineData(0, -3, "-1 -1 -1 -1")]
    [InlineData(int.MaxValue, int.MinValue, "-1 -1 -1 -1")]
    public void Blit_copies_what_overlaps(int x, int y, string expected)
    {
        var target = new Pixmap<int>(2, 2, -1);
        target.Blit(PixmapTests.Numbered(3, 3), x, y);
        Assert.Equal(expected, string.Join(" ", target.pixels));
    }

    [Theory]
    [InlineData(1, 1, "0 1 2 10 0 1 20 10 11")]
    [InlineData(-1, -1, "11 12 2 21 22 12 20 21 22")]
    public void A_map_can_be_shifted_in_itself(int x, int y, string expected)
    {
        var map = PixmapTests.Numbered(3, 3);
        // The order of copying matters when source and target overlap. Shifting by (1, 1) from the
        // top row down would overwrite the 11 with 0 before it is read for the last pixel.
        map.Blit(map, x, y);
        Assert.Equal(expected, string.Join(" ", map.pixels));
    }

    [Fact]
    public void Extract_adds_and_cuts_margins()
    {
        var map = PixmapTests.Numbered(4, 4);
        Assert.Equal([11, 12, 21, 22], map.Extract(-1).pixels);
        Assert.Equal([9f, 9, 9, 9, 5, 9, 9, 9, 9], new Pixmap<float>(1, 1, 5).Extract(1, 9f).pixels);
        // The margins may differ by side: 2 adds two columns after the last, -3 removes the three
        // highest rows.
        Assert.Equal([0, 1, 2, 3, 0, 0], map.Extract(0, 0, 2, -3).pixels);
        // A negative width reaches back from x = 5, covering 2 to 4; column 4 lies outside and is
        // filled with 0.
        Assert.Equal([2, 3, 0], map.Extract(new IntRect(5, 0, -3, 1)).pixels);
        Assert.Equal([7, 7], map.Extract(new IntRect(9, 9, 2, 1), 7).pixels);
        Assert.Throws<OverflowException>(() => map.Extract(int.MaxValue));
    }

    [Theory]
    [InlineData("52 5a", 2, 11, 5, 6)]
    [InlineData("14 31", 1, 5, 1, 4)]
    [InlineData("", 0, 1, 0, 1)]
    public void Crop_finds_the_smallest_region(string hits, int xMin, int xMax, int yMin, int yMax)
    {
        var map = new Pixmap<bool>(12, 7);
        // A hit is the row digit followed by the column in hex, so 5a is x = 10, y = 5. The upper
        // bounds are exclusive, hence xMax = 11.
        foreach (var hit in hits.Split(' ', StringSplitOptions.RemoveEmptyEntries)) map[Convert.ToInt32(hit[1..], 16), hit[0] - '0'] = true;
        var r = map.CropRect(v => v);
        Assert.Equal((xMin, xMax, yMin, yMax, hits != ""), (r.xMin, r.xMax, r.yMin, r.yMax, r.initialized));
    }

    [Fact]
    public void Crop_tests_only_one_pixel_on_each_side_of_a_full_map()
    {
        var tested = 0;
        new Pixmap<int>(12, 7).CropRect(_ => ++tested > 0);
        // Two opposite corners settle all four sides.
        Assert.Equal(2, tested);
    }

    [Fact]
    public void Colours_are_cropped_by_their_alpha()
    {
        var map = new Pixmap<Color32>(3, 3);
        map[1, 2] = new(0, 0, 0, 1);
        Assert.Equal([map[1, 2]], map.Crop(0).pixels);
        // Alpha must exceed the threshold, which nothing does at 255, so the single pixel at the
        // origin remains.
        Assert.Equal([map[0, 0]], map.Crop(255).pixels);
    }
}
