/*
 * Covers changing the size of a Pixmap, by repeating or dropping pixels (Resize) and by weighted
 * blending (Resample and Resampled). MagicKernel.CalcKernels supplies the weights along one axis,
 * and the first test spells them out as a table. The others check the kept aspect ratio, compare
 * the blending of several pixel types with each other, and settle what happens with even pictures,
 * empty maps and refused sizes.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace JollyDish.Tests.Raster;

public sealed class ResamplingTests
{
    /// <summary>Every new pixel's weights, one for each old pixel.</summary>
    [Theory]
    [InlineData(2, 4, "0.96875 0.03125 | 0.71875 0.28125 | 0.28125 0.71875 | 0.03125 0.96875")]
    [InlineData(3, 5, "0.955 0.045 0 | 0.595 0.405 0 | 0.125 0.75 0.125 | 0 0.405 0.595 | 0 0.045 0.955")]
    [InlineData(4, 2, "0.40741 0.40741 0.16667 0.01852 | 0.01852 0.16667 0.40741 0.40741")]
    [InlineData(3, 3, "0.85714 0.14286 0 | 0.125 0.75 0.125 | 0 0.14286 0.85714")]
    [InlineData(1, 3, "1 | 1 | 1")]
    [InlineData(0, 2, " | ")]
    public void Weights_follow_the_kernel(int len0, int len, string expected)
    {
        var (infos, weights) = MagicKernel.CalcKernels(len, len0);
        // All kernels share one weights array. A kernel's run starts at ki and belongs to the old
        // pixels min to max, so old pixel i is found at ki + i - min; pixels outside that range
        // count as 0.
        var rows = infos.Select(k => Enumerable.Range(0, len0).Select(i => i < k.min || i > k.max ? 0 : weights[k.ki + i - k.min]));
        Assert.Equal(expected,
            string.Join(" | ", rows.Select(row => string.Join(" ", row.Select(v => FormattableString.Invariant($"{v:0.#####}"))))));
    }

    /// <summary>
    /// The side with the smaller ratio decides. For 1000x2 the height would be 0.2 and is raised to
    /// 1, but a side that was 0 stays 0. From 7x7 to 31x40 both sides come out as 30, not 31.
    /// </summary>
    [Theory]
    [InlineData(7, 7, 31, 40, 30, 30)]
    [InlineData(100, 50, 50, 50, 50, 25)]
    [InlineData(100, 50, 100, 100, 100, 50)]
    [InlineData(1000, 2, 100, 100, 100, 1)]
    [InlineData(0, 5, 3, 3, 0, 3)]
    public void The_shape_can_be_kept(int w, int h, int w_new, int h_new, int w_kept, int h_kept)
    {
        var map = new Pixmap<byte>(w, h);
        // The result is true when the adjusted size equals the present one, as when 100x50 is
        // asked for 100x100 and stays as it is. The call also rewrites w_new and h_new, which the
        // next line reads.
        Assert.Equal((w, h) == (w_kept, h_kept), map._AspectSizeSame(ref w_new, ref h_new, true));
        Assert.Equal((w_kept, h_kept), (w_new, h_new));
    }

    [Fact]
    public void Resizing_repeats_or_drops_pixels()
    {
        var map = PixmapTests.Numbered(4, 1);
        var pixels = map.pixels;
        map.Resize(4, 1, false);
        // Asking for the present size keeps the very same array.
        Assert.Same(pixels, map.pixels);
        map.Resize(3, 1, false);
        Assert.Equal([0, 1, 2], map.pixels);
        // Growing from 3 to 4 takes old pixel i * 3 / 4, cut to a whole number: 0, 0, 1, 2.
        map.Resize(4, 1, false);
        Assert.Equal([0, 0, 1, 2], map.pixels);
    }

    [Fact]
    public void Every_way_to_resample_blends_alike()
    {
        var random = new Random(1);
        var bytes = new Pixmap<Color32>(13, 9);
        bytes.Fill(_ => new((byte)random.Next(256), (byte)random.Next(256), (byte)random.Next(256), (byte)random.Next(256)));
        // These sizes mix shrinking, growing and an unchanged side across the two axes.
        foreach (var (w, h) in new[] { (5, 20), (13, 4), (30, 30) })
        {
            // Vector4 keeps fractions, which makes it the yardstick for the other three results.
            var expected = bytes.Convert(c => new Vector4(c.r, c.g, c.b, c.a)).Resampled(w, h, false);
            var floats = bytes.Convert(c => new Color(c.r, c.g, c.b, c.a)).Resampled(w, h, false);
            var cutOff = bytes.Resampled(w, h, false);
            var rounded = bytes.Resampled(new Color32Accumulator(), w, h, false);
            for (var i = 0; i < expected.count; i++)
            {
                var red = expected.pixels[i].x;
                Assert.Equal(red, floats.pixels[i].r, 0.001f);
                // Color32 on its own cuts the fraction off, and the 0.001 absorbs float noise just
                // below a whole number. With Color32Accumulator the value is rounded, so it may
                // differ by half a step.
                Assert.Equal((byte)(red + 0.001f), cutOff.pixels[i].r);
                Assert.Equal(red, rounded.pixels[i].r, 0.501f);
            }
        }
    }

    [Fact]
    public void Even_pictures_stay_even()
    {
        // Weights that add up to slightly less than 1 would show here, because cutting off would
        // turn 200 into 199.
        var map = new Pixmap<Color32>(17, 11, new(200, 7, 255, 99));
        Assert.All(map.Resampled(40, 5, false).pixels, c => Assert.Equal(new(200, 7, 255, 99), c));
        Assert.All(new Pixmap<sbyte>(5, 5, -7).Resampled(3, 9, false).pixels, v => Assert.Equal(-7, v));
    }

    [Fact]
    public void Misuse_fails_before_anything_changes()
    {
        var map = new Pixmap<byte>(2, 2, 5);
        Assert.Throws<ArgumentOutOfRangeException>(() => map.Resample(8193, 1, false));
        Assert.Throws<ArgumentOutOfRangeException>(() => map.Resample(1, -1, false));
        // Vector2i has no blending of its own to fall back on, so the call fails.
        Assert.Throws<ArgumentNullException>(() => new Pixmap<Vector2i>(2, 2).Resampled(3, 3, false));
        Assert.Equal([5, 5, 5, 5], map.pixels);
        Assert.Equal(0, map.Resampled(0, 3, false).count);
        // With no old pixels to blend, the new ones are left at the default colour.
        Assert.All(new Pixmap<Color32>(0, 3).Resampled(2, 2, false).pixels, c => Assert.Equal(default, c));
    }
}
