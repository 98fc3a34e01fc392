/*
 * Exercises the rectangle packer, both with a bin that grows to suit the pictures and with one of
 * fixed size, and the helper that builds bit masks. Picture sizes are written as text such as "2x2
 * 1x1", turned into vectors by Sizes, packed, and turned back into text by Show for comparison.
 * One larger random run paints the places into a Pixmap to look for overlaps.
 */
using System.Globalization;
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace JollyDish.Tests.Raster;

public sealed class PackerTests
{
    /// <summary>
    /// An empty text gives an empty array, because empty entries are removed before the split at
    /// "x"; otherwise Number would fail on "".
    /// </summary>
    private static Vector2[] Sizes(string sizes) =>
        [
            .. sizes.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(s => s.Split('x'))
                .Select(s => new Vector2(Number(s[0]), Number(s[1])))
        ];

    /// <summary>
    /// The invariant culture keeps "3.4" readable on machines that use a decimal comma.
    /// </summary>
    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    private static string Show(IEnumerable<Rect> places) => string.Join(" ", places.Select(r => $"{r.x},{r.y},{r.width},{r.height}"));

    /// <summary>
    /// Places come back in the order of the input, whatever order they were placed in. In the
    /// four-picture case the last one, 3x1, sits at y 3 and the second, 2x2, below it at y 4, so
    /// the height is 3 + 1 + 2 = 6. Sizes are rounded with halves to even: 2.5x3.5 becomes 2x4.
    /// </summary>
    [Theory]
    [InlineData("3.4x2.6", "0,0,3,3", 3, 3)]
    [InlineData("2.5x3.5", "0,0,2,4", 2, 4)]
    [InlineData("2x2 2x2", "0,0,2,2 2,0,2,2", 4, 2)]
    [InlineData("5x3 2x2 1x1 3x1", "0,0,5,3 0,4,2,2 3,3,1,1 0,3,3,1", 5, 6)]
    [InlineData("", "", 0, 0)]
    public void A_bin_grows_with_its_pictures(string sizes, string places, int w, int h)
    {
        Assert.Equal(places, Show(TreeBinPacker.Pack(Sizes(sizes), out var binW, out var binH)));
        Assert.Equal((w, h), (binW, binH));
    }

    [Theory]
    [InlineData("4x4 2x2 2x2", 6, 4, "0,0,4,4 4,0,2,2 4,2,2,2")]
    [InlineData("2x2 2x2 2x2 2x2", 4, 4, "0,0,2,2 0,2,2,2 2,0,2,2 2,2,2,2")]
    public void A_fixed_bin_is_filled(string sizes, int w, int h, string places) =>
        Assert.Equal(places, Show(TreeBinPacker.Pack(Sizes(sizes), w, h)));

    /// <summary>
    /// Two kinds of overflow have their own messages: a fifth 2x2 finds no room left in 4x4, while
    /// 5x1 is wider than the bin from the start.
    /// </summary>
    [Theory]
    [InlineData("2x2 2x2 2x2 2x2 2x2", "Images do not fit into a 4x4 rectangle")]
    [InlineData("5x1", "Attempted to place an img in a node it doesn't fit")]
    [InlineData("1x-2", "No image has a side of -2")]
    public void What_does_not_fit_is_an_error(string sizes, string message) =>
        Assert.Equal("Rectangle packer: " + message,
            Assert.Throws<TreeBinPacker.PackerException>(() => TreeBinPacker.Pack(Sizes(sizes), 4, 4)).Message);

    [Fact]
    public void Thousands_of_pictures_never_overlap()
    {
        // The fixed seed makes a failure repeatable. Sides run from 1 to 8, since the upper bound
        // of Next is exclusive.
        var random = new Random(9);
        var places = TreeBinPacker.Pack(Enumerable.Range(0, 3000).Select(_ => new Vector2(random.Next(1, 9), random.Next(1, 9))), out var w,
            out var h);
        var bin = new Pixmap<int>(w, h);
        // Adding 1 under each place turns a doubly covered pixel into a 2.
        foreach (var place in places) bin.Apply((_, _, v) => v + 1, place);
        Assert.DoesNotContain(2, bin.pixels);
        // Apply cuts a region to the map, so a place that stuck out of the bin would make this sum
        // smaller than the total area.
        Assert.Equal(places.Sum(p => p.width * p.height), bin.pixels.Sum());
    }

    [Theory]
    [InlineData(new ulong[] { 1, 0, 1 }, 5)]
    [InlineData(new ulong[] { 1 }, 1)]
    [InlineData(new ulong[0], 0)]
    public void Masks_are_written_highest_bit_first(ulong[] bits, ulong mask) => Assert.Equal(mask, BitMask.Make(bits));

    /// <summary>
    /// With 65 ones the surplus entry is dropped without an exception, and all 64 bits are set.
    /// </summary>
    [Fact]
    public void Masks_have_64_bits() => Assert.Equal(ulong.MaxValue, BitMask.Make([.. Enumerable.Repeat(1UL, 65)]));
}
