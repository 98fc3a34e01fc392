/*
 * Pins down the basic contract of Pixmap, a width and height laid over a flat array of pixels
 * stored row by row. The tests cover checked and unchecked access, index arithmetic, who owns the
 * array, refused sizes, the empty map, conversion of a region and the exchange with textures.
 * Numbered supplies maps whose values reveal their coordinates, and other test classes use it as
 * well.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace JollyDish.Tests.Raster;

public sealed class PixmapTests
{
    /// <summary>Pixel (x, y) holds 10·y + x, so that results tell where they come from.</summary>
    public static Pixmap<int> Numbered(int w, int h)
    {
        var map = new Pixmap<int>(w, h);
        map.Fill((x, y) => 10 * y + x);
        return map;
    }

    [Fact]
    public void Pixels_outside_are_neither_read_nor_written()
    {
        var map = Numbered(4, 3);
        // One point lies left of the map, one right of it and one below, each just one pixel out.
        foreach (var (x, y) in new[] { (-1, 0), (4, 0), (0, 3) })
        {
            Assert.Equal(42, map.Get(x, y, 42));
            map.Set(x, y, 99);
        }
        Assert.Equal(23, map.Get(3, 2, 42));
        Assert.DoesNotContain(99, map.pixels);

        // The indexer checks no column, unlike Get and Set: (4, 0) in a map 4 wide is index 4,
        // which is pixel (0, 1) with the value 10. It throws when the index leaves the array, as
        // with 12 for (0, 3) or -1.
        Assert.Equal(10, map[4, 0]);
        Assert.Throws<IndexOutOfRangeException>(() => map[0, 3]);
        Assert.Throws<IndexOutOfRangeException>(() => map[-1, 0]);
    }

    [Fact]
    public void Index_and_point_lead_to_each_other()
    {
        var map = new Pixmap<bool>(4, 3);
        Assert.Equal(new(1, 1), map.ToPoint(5));
        // Integer division and remainder cut towards zero, so -1 gives column -1 in row 0 and not
        // the last column of the row before.
        Assert.Equal(new(-1, 0), map.ToPoint(-1));
        Assert.Equal(11, map.ToIndex(new(3, 2)));
        Assert.Throws<DivideByZeroException>(() => new Pixmap<bool>(0, 3).ToPoint(1));
    }

    [Fact]
    public void Only_copies_have_pixels_of_their_own()
    {
        var pixels = new[] { 1, 2, 3, 4 };
        var map = new Pixmap<int>(pixels, 2, 2);
        var copy = map.Copy();
        // The constructor keeps the caller's array, so this write shows through map but not
        // through copy.
        pixels[3] = 9;
        Assert.Equal(9, map[1, 1]);
        Assert.Equal(4, copy[1, 1]);
    }

    /// <summary>
    /// The product alone would not reveal these sizes: -2 * -3 is a positive 6, and 65536 * 65537
    /// wraps to 65536 in 32 bits.
    /// </summary>
    [Theory]
    [InlineData(-1, 2)]
    [InlineData(-2, -3)]
    [InlineData(65536, 65537)]
    public void Impossible_sizes_are_refused(int w, int h) => Assert.Throws<OverflowException>(() => new Pixmap<byte>(w, h));

    [Fact]
    public void A_map_larger_than_its_array_fails_where_the_array_ends()
    {
        // The width now promises six pixels while the array still holds four. Fill writes those
        // four before it fails, so the change is not undone.
        var map = new Pixmap<int>(2, 2) { width = 3 };
        Assert.Throws<IndexOutOfRangeException>(() => map.Fill(7));
        Assert.Equal([7, 7, 7, 7], map.pixels);
        Assert.Throws<ArgumentException>(map.Copy);
    }

    [Fact]
    public void An_empty_map_holds_nothing()
    {
        // Without an array the size is 0 by 0, so Fill has nothing to visit and Get returns its
        // fallback, but Copy and the indexer need the array and throw.
        var map = new Pixmap<int>();
        map.Fill(1);
        Assert.Equal((new Vector2i(0, 0), 0, 5), (map.size, map.count, map.Get(0, 0, 5)));
        Assert.Throws<ArgumentNullException>(map.Copy);
        Assert.Throws<NullReferenceException>(() => map[0, 0]);
    }

    [Fact]
    public void A_region_converts_with_the_coordinates_of_the_map()
    {
        // The reversed x edges are read as 2 to 4, giving a 2 by 2 result. The callback also runs
        // for pixels outside the map and receives -5 as their value; in row 0 that is x = 3, as
        // the map is 3 wide.
        var flipped = new IntRect { xMin = 4, xMax = 2, yMin = -1, yMax = 1 };
        var result = Numbered(3, 3).Convert((x, y, v) => (x, y, v), flipped, -5);
        Assert.Equal([(2, -1, -5), (3, -1, -5), (2, 0, 2), (3, 0, -5)], result.pixels);
    }

    [Fact]
    public void Textures_become_maps_of_colours_and_back()
    {
        var texture = new Texture(2, 3);
        texture.SetPixel(1, 2, Color.Red);
        var map = (Pixmap<Color32>)texture;
        Assert.Equal(new Color32(255, 0, 0), map[1, 2]);
        Assert.Equal(map.pixels, map.ToTexture(false).GetPixels32());
        Assert.Equal(Color.Red, ((Pixmap<Color>)texture)[1, 2]);

        // The element type decides whether a texture can be converted; float has no conversion,
        // and the message names both types.
        var error = Assert.Throws<ArgumentException>(() => (Pixmap<float>)texture);
        Assert.Equal("Texture->Single conversion was not defined", error.Message);
        Assert.Throws<InvalidCastException>(() => (Pixmap<Color32>)new RenderTexture(2, 2));
        Assert.Throws<NullReferenceException>(() => (Pixmap<Color32>)(Texture)null!);
        // Both sides must match: 3 by 2 has as many pixels as 2 by 3 and is still refused.
        Assert.Throws<ArgumentException>(() => map.ToTexture(new Texture(3, 2)));
    }
}
