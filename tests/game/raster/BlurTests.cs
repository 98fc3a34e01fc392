/*
 * Checks a Gaussian blur that is approximated by repeated box averages. The first test covers the
 * choice of box widths, the next ones the blurred pixels, for rows against columns and for one
 * element type against another. Blurred returns a new map and leaves its source alone, while Blur
 * works in place. The last test covers elements and sizes that cannot be blurred.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace JollyDish.Tests.Raster;

public sealed class BlurTests
{
    [Theory]
    [InlineData(0, 3, "1 1 1")]
    [InlineData(1, 3, "1 1 3")]
    [InlineData(2, 3, "3 3 5")]
    [InlineData(-3, 3, "5 5 7")]
    [InlineData(10, 3, "19 19 21")]
    [InlineData(1, 1, "3")]
    [InlineData(2, 1, "7")]
    [InlineData(1, 2, "3 3")]
    public void Box_widths_match_the_deviation(float sigma, int n, string widths)
    {
        // The first m boxes get width wl and the others wu, both odd so that a box has a middle
        // pixel. A box of width w has the variance (w * w - 1) / 12: width 7 gives 48 / 12 = 4,
        // which is the deviation 2 squared.
        Pixmap<byte>.BoxGaussSizes(sigma, n, out var wl, out var wu, out var m);
        Assert.Equal(widths, string.Join(" ", Enumerable.Range(0, n).Select(i => i < m ? wl : wu)));
    }

    [Theory]
    [InlineData("10 20 30", 1, 1, "13 20 27")]
    [InlineData("0 0 0 90 90 90 90", 1, 1, "0 0 30 60 90 90 90")]
    [InlineData("0 0 0 0 0 100 100 100 100 100 0 0 0 0 0", 2, 2, "0 4 12 24 40 60 72 76 72 60 40 24 12 4 0")]
    [InlineData("10 20 30", 0, 3, "10 20 30")]
    [InlineData("10 20 30", 5, 0, "10 20 30")]
    [InlineData("0 200", 100, 1, "100 100")]
    [InlineData("0 200", 1e30f, 1, "100 100")]
    public void Rows_and_columns_blur_alike(string line, float sigma, int n, string expected)
    {
        var pixels = line.Split(' ').Select(byte.Parse).ToArray();
        // Pixels beyond the ends repeat the end pixel: with width 3, 10 20 30 starts with (10 + 10
        // + 20) / 3 = 13. The square of 1e30 exceeds a float, yet must still give the plain mean.
        var row = new Pixmap<byte>(pixels, pixels.Length, 1).Blurred(sigma, 0, n);
        var column = new Pixmap<byte>(pixels, 1, pixels.Length).Blurred(0, sigma, n);
        Assert.Equal(expected, string.Join(" ", row.pixels));
        Assert.Equal(expected, string.Join(" ", column.pixels));
        Assert.Equal(line, string.Join(" ", pixels));
    }

    /// <summary>Bytes and their colours take quicker ways than other elements.</summary>
    [Theory]
    [InlineData(37, 23, 2)]
    [InlineData(5, 70, 9)]
    public void All_elements_blur_alike(int w, int h, float sigma)
    {
        var random = new Random(2);
        var shorts = new Pixmap<ushort>(w, h);
        shorts.Fill(_ => (ushort)random.Next(256));
        var bytes = shorts.Convert(v => (byte)v);
        // The constant channels must come out unchanged, which also shows that no channel leaks
        // into another.
        var colors = shorts.Convert(v => new Color32(0, (byte)v, 255, 9));
        shorts.Blur(sigma);
        bytes.Blur(sigma);
        colors.Blur(sigma);
        Assert.Equal(shorts.pixels, bytes.pixels.Select(v => (ushort)v));
        Assert.Equal(shorts.pixels.Select(v => new Color32(0, (byte)v, 255, 9)), colors.pixels);
    }

    [Fact]
    public void Flags_follow_the_majority_and_even_pictures_stay()
    {
        // A flag is set where the mean reaches a half; here it is 1/3 in all three pixels, and 2/3
        // in the next line.
        Assert.Equal([false, false, false], new Pixmap<bool>([false, true, false], 3, 1).Blurred(1, 0, 1).pixels);
        Assert.Equal([true, true, true], new Pixmap<bool>([true, false, true], 3, 1).Blurred(1, 0, 1).pixels);
        Assert.All(new Pixmap<sbyte>(4, 4, -10).Blurred(3).pixels, v => Assert.Equal(-10, v));
    }

    [Fact]
    public void Misuse_changes_nothing()
    {
        var vectors = new Pixmap<Vector2i>(2, 2, new(1, 2));
        Assert.Throws<ArgumentException>(() => vectors.Blur(1));
        Assert.All(vectors.pixels, v => Assert.Equal(new(1, 2), v));
        // An empty map returns quietly even for an element that cannot be summed.
        new Pixmap<Vector2i>(0, 0).Blur(1);
        new Pixmap<byte>(0, 3).Blur(1);
        Assert.Throws<ArgumentException>(() => new Pixmap<byte>(2, 2).Blur(float.NaN));
        Assert.Throws<IndexOutOfRangeException>(() => new Pixmap<byte>(new byte[3], 2, 2).Blur(1));
    }
}
