/*
 * Checks arithmetic, conversions and palette lookups for colours with byte parts and with float
 * parts. The main difference between the two is range: byte sums wrap at 256 and fractions are cut
 * off, while float parts may leave 0 to 1. Grey and hue conversions are compared with known values
 * or by a round trip. Palettes either round the parts to a coarse grid or search a list for the
 * nearest entry.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace JollyDish.Tests.Raster;

public sealed class ColorTests
{
    [Fact]
    public void Eight_bit_parts_wrap_around()
    {
        Color32 c = new(200, 1, 128, 255), d = new(100, 2, 255, 255);
        // Sums are taken modulo 256: 200 + 100 = 300 becomes 44.
        Assert.Equal(new(44, 3, 127, 254), c.Add(d));
        Assert.Equal(new(100, 255, 129, 0), c.Subtract(d));
        // A product of two colours treats 255 as one, so it cannot wrap: 200 * 100 / 255 = 78.
        Assert.Equal(new(78, 0, 128, 255), c.Multiply(d));
        Assert.Equal(new(144, 2, 0, 254), c.Multiply(2f));
        Assert.Equal(255, c.Multiply(-1f).g);
        Assert.Equal(new(100, 0, 64, 127), c.Multiply(1, 2));
        Assert.Throws<DivideByZeroException>(() => c.Multiply(1, 0));
        Assert.Equal(44, new[] { c, d }.Sum().r);
        // The mean is formed before going back to bytes, so 200 and 100 give 150 rather than half
        // of the wrapped 44. Fractions are cut: 1.5 becomes 1.
        Assert.Equal(new(150, 1, 191, 255), new[] { c, d }.Average());
        Assert.Equal(new(100, 1, 128, 255), new[] { c, d }.Min());
        Assert.Equal(new(200, 2, 255, 255), new[] { c, d }.Max());
    }

    [Fact]
    public void Float_parts_are_free()
    {
        Color c = new(1, 0, 0.5f), d = new(0, 1, 0.5f, 0);
        Assert.Equal(new(1, 0, 0.5f, 0.25f), c.SetA(0.25f));
        Assert.Equal(new(0, 0, 0.5f, 0), new[] { c, d }.Min());
        Assert.Equal(new(1, 1, 0.5f, 1), new[] { c, d }.Max());
        Assert.Equal(new(0.5f, 0.5f, 0.5f, 0.5f), new[] { c, d }.Average());
        // No colours means 0 / 0, which float parts answer with NaN instead of an exception.
        Assert.True(float.IsNaN(Array.Empty<Color>().Average().r));
        Assert.False(c.SameAs(c.SetB(0.50001f)));
    }

    [Fact]
    public void Red_is_the_lowest_byte()
    {
        Assert.Equal(0x44332211, new Color32(0x11, 0x22, 0x33, 0x44).ToRGBA());
        Assert.Equal(new(0x11, 0x22, 0x33, 0x44), ColorExt.FromRGBA(0x44332211));
    }

    [Theory]
    [InlineData(GrayscaleMode.Lightness, 0.5)]
    [InlineData(GrayscaleMode.Luminosity, 0.72)]
    [InlineData(GrayscaleMode.Average, 0.3333334)]
    [InlineData(GrayscaleMode.Perceived, 0.83126)]
    [InlineData(GrayscaleMode.W3C, 0.587)]
    public void Green_is_grey_in_many_ways(GrayscaleMode mode, double gray)
    {
        Assert.Equal(gray, Color.Green.Grayscale(mode).r, 0.0001);
        // The byte version cuts off the fraction. That is why the third case says 0.3333334: times
        // 255 it lies just above 85, whereas 0.3333333 would fall to 84.
        Assert.Equal((byte)(gray * 255), new Color32(0, 255, 0).Grayscale(mode).b);
        Assert.Equal(new(255, 255, 255, 9), new Color32(255, 255, 255, 9).Grayscale(mode));
    }

    [Fact]
    public void Hues_go_round_and_back()
    {
        Assert.Equal((0, 1, 1), Parts(Color.Red));
        Assert.Equal(2 / 3f, ((ColorHSV)Color.Blue).h, 1e-6f);
        Assert.Equal((0, 0, 0.5f), Parts(Color.Gray));
        var odd = new ColorHSV(-0.25f, 1.5f, 1, 1);
        odd.Sanitize();
        // The hue wraps into its circle while the saturation is clamped.
        Assert.Equal((0.75f, 1), (odd.h, odd.s));
        Assert.Equal((Color)new ColorHSV(0.25f, 1, 1, 1), (Color)new ColorHSV(1.25f, 1, 1, 1));

        // Without saturation the hue must not enter the result, or infinity would spoil it.
        Assert.Equal(Color.Gray, (Color)new ColorHSV(float.PositiveInfinity, 0, 0.5f, 1));

        var random = new Random(7);
        for (var i = 0; i < 100; i++)
        {
            var c = new Color(random.NextSingle(), random.NextSingle(), random.NextSingle(), 0.3f);
            Assert.True((Vector4)c == (Vector4)(Color)(ColorHSV)c);
        }

        static (float, float, float) Parts(Color c) => ((ColorHSV)c) is var hsv ? (hsv.h, hsv.s, hsv.v) : default;
    }

    [Fact]
    public void Palettes_round_to_what_16_bits_hold()
    {
        // Four bits leave multiples of 17: 8 / 17 = 0.47 goes to 0, 9 / 17 = 0.53 to 17 and 128 /
        // 17 = 7.53 to 136.
        Assert.Equal(new(0, 17, 255, 136), Color32Palette.RGBA4444(new(8, 9, 255, 128)));
        // Green has 6 bits and the others 5, so equal parts drift apart: 25 * 255 / 63 = 101, but
        // 12 * 255 / 31 = 99. Alpha has no bits and comes back as 255.
        Assert.Equal(new(99, 101, 99, 255), Color32Palette.RGB565(new(100, 100, 100, 0)));
        // Float parts are not clamped. In fifteenths, -0.75 goes to 0 and -1.5 to -1, as adding a
        // half and cutting the fraction gives.
        Assert.Equal(new(8 / 15f, 0, -1 / 15f, 18 / 15f), ColorPalette.RGBA4444(new(0.5f, -0.05f, -0.1f, 1.2f)));
        for (var v = 0; v < 256; v++) Assert.Equal(17 * (int)Math.Round(v / 17.0), Color32Palette.RGBA4444(new((byte)v, 0, 0)).r);
    }

    [Fact]
    public void The_nearest_colour_wins()
    {
        var palette = new Color32Palette([new(0, 0, 10), new(12, 0, 0, 0), new(12, 0, 0, 0)]);
        // Without alpha the first entry is nearer, 10 against 12; with alpha its 255 outweighs
        // that.
        Assert.Equal(palette.palette[0], palette.FindRGB(default));
        Assert.Equal(palette.palette[1], palette.FindRGBA(default));
        Assert.Equal(new(1, 2, 3), new Color32Palette([]).FindRGB(new(1, 2, 3)));
        Assert.Equal(Color.Blue, new ColorPalette([Color.Red, Color.Blue]).FindRGBA(new(0.2f, 0, 0.3f)));
        // A colour this far from the only entry comes back as it is, as with an empty palette.
        Assert.Equal(new(9, 0, 0), new ColorPalette([Color.Red]).FindRGB(new(9, 0, 0)));
    }
}
