/*
 * Tests two operations on shapes: Skeleton, which thins a filled area to lines, and ApplyCircle,
 * which hands a callback the weight of a soft or hard disc. Shapes are drawn as text with "/"
 * between rows; Draw turns them into a map, and Show turns the resulting mask back into text.
 */
using Kelvo.Legacy.ToolKit;

namespace JollyDish.Tests.Raster;

public sealed class ShapeTests
{
    private static Pixmap<char> Draw(string rows)
    {
        // The first row sets the width, so rows must have equal length or the later pixels shift.
        var lines = rows.Split('/');
        return new(string.Concat(lines).ToCharArray(), lines[0].Length, lines.Length);
    }

    private static string Show(Pixmap<byte> mask) =>
        string.Join('/', mask.pixels.Chunk(mask.w).Select(row => string.Concat(row.Select(v => v == 1 ? '#' : '.'))));

    /// <summary>
    /// The number limits the thinning passes: -1 goes on until lines are left, and 0 does none.
    /// Trimming is a separate step, since with 0 it still takes the corners out of the staircase.
    /// </summary>
    [Theory]
    [InlineData("##/##", false, -1, "#./..")]
    [InlineData("........./.#######./.#######./.#######./.........", true, -1, "........./........./..####.../........./.........")]
    [InlineData("##..../.##.../..##../...##./....##", true, 0, "#...../.#..../..#.../...#../....##")]
    [InlineData("##..../.##.../..##../...##./....##", false, 0, "##..../.##.../..##../...##./....##")]
    [InlineData(".../.#./...", true, -1, ".../.#./...")]
    [InlineData("####", true, -1, "####")]
    [InlineData("....", true, -1, "....")]
    public void Shapes_are_thinned_to_lines(string shape, bool trim, int max, string expected) =>
        Assert.Equal(expected, Show(Draw(shape).Skeleton(v => v == '#', trim, max)));

    [Fact]
    public void A_circle_fades_over_its_feather()
    {
        var weights = new Pixmap<float>(5, 5);
        weights.ApplyCircle(2, 2, 2, 1, (_, _, _, weight) => weight);
        Assert.Equal((1, 1, 1, 0.5f, 0), (weights[2, 2], weights[3, 2], weights[3, 3], weights[4, 2], weights[4, 4]));
        // The fade is centred on the radius: the distance to (4, 3) is 2.236, and 2.5 - 2.236 =
        // 0.264. At distance 2 exactly it is 0.5.
        Assert.Equal(0.264f, weights[4, 3], 0.001f);
    }

    [Fact]
    public void A_hard_circle_has_no_half_pixels()
    {
        var weights = new Pixmap<float>(5, 5, -1);
        weights.ApplyCircle(2, 2, 1, 0, (_, _, _, weight) => weight);
        Assert.Equal(1, weights.pixels.Sum(v => v > 0 ? v : 0));
        // The callback reaches just the 3 by 3 box around the centre, so 25 - 9 = 16 pixels keep
        // their -1.
        Assert.Equal(16, weights.pixels.Count(v => v == -1));
        // The circle ends left of the map, so a single call of the callback would fail the test.
        weights.ApplyCircle(-9, 2, 3, 1, (_, _, _, _) => throw new InvalidOperationException());
    }
}
