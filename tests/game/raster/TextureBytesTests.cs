/*
 * Checks how Color32 maps are written to and read from raw texture bytes, and how Floyd-Steinberg
 * dithering prepares them for formats with fewer bits. ToBytes and FromBytes take a format and
 * optionally a caller's buffer with an offset, and the tests run them in both directions. The
 * dithering tests follow the error to the neighbouring pixels and then combine both halves in a
 * round trip through 16 bits.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace JollyDish.Tests.Raster;

public sealed class TextureBytesTests
{
    /// <summary>One colour, its bytes, and the colour that they give back.</summary>
    [Theory]
    [InlineData(TextureFormat.Alpha8, "ff80113c", "3c", "0000003c")]
    [InlineData(TextureFormat.ARGB4444, "ff0000ff", "00ff", "ff0000ff")]
    [InlineData(TextureFormat.RGBA4444, "ff0000ff", "0ff0", "ff0000ff")]
    [InlineData(TextureFormat.RGBA4444, "fe10ee11", "e1e0", "ee00ee11")]
    [InlineData(TextureFormat.RGB565, "ffffffff", "ffff", "ffffffff")]
    [InlineData(TextureFormat.RGB565, "08050900", "2100", "000408ff")]
    [InlineData(TextureFormat.RGB24, "01020304", "010203", "010203ff")]
    [InlineData(TextureFormat.RGBA32, "01020304", "01020304", "01020304")]
    [InlineData(TextureFormat.ARGB32, "01020304", "04010203", "01020304")]
    [InlineData(TextureFormat.BGRA32, "01020304", "03020104", "01020304")]
    public void Colours_are_packed_as_the_format_says(TextureFormat format, string color, string packed, string unpacked)
    {
        var c = Convert.FromHexString(color);
        var map = new Pixmap<Color32>(1, 2, new(c[0], c[1], c[2], c[3]));
        var bytes = map.ToBytes(format);
        // Both pixels have the same colour, so the bytes appear twice.
        Assert.Equal(packed + packed, Convert.ToHexStringLower(bytes));

        var behind = new byte[bytes.Length + 3];
        // A caller's buffer is filled from the offset on and handed back itself.
        Assert.Same(behind, map.ToBytes(behind, 3, format));
        Assert.Equal(bytes, behind[3..]);

        // Without clearing, a FromBytes that did nothing would go unnoticed wherever the format
        // keeps the colour exactly.
        map.Clear();
        map.FromBytes(behind, 3, format);
        Assert.Equal('#' + unpacked, map[0, 1].ToString());
    }

    /// <summary>
    /// Four pixels need 16 bytes in RGBA32 and 8 in RGBA4444, so the first two are one byte short
    /// and the third loses one to its offset. Alpha8 has room to spare, but its offset is negative.
    /// </summary>
    [Theory]
    [InlineData(TextureFormat.RGBA32, 15, 0)]
    [InlineData(TextureFormat.RGBA4444, 7, 0)]
    [InlineData(TextureFormat.RGBA4444, 8, 1)]
    [InlineData(TextureFormat.Alpha8, 8, -1)]
    public void A_short_buffer_changes_nothing(TextureFormat format, int length, int offset)
    {
        var map = new Pixmap<Color32>(2, 2, new(1, 2, 3));
        var data = new byte[length];
        Assert.Throws<ArgumentOutOfRangeException>(() => map.FromBytes(data, offset, format));
        Assert.Throws<ArgumentOutOfRangeException>(() => map.ToBytes(data, offset, format));
        // The range is checked before the first pixel or byte is written, so a failed call leaves
        // both sides as they were.
        Assert.All(map.pixels, c => Assert.Equal(new(1, 2, 3), c));
        Assert.All(data, b => Assert.Equal(0, b));
    }

    [Fact]
    public void Other_formats_are_refused()
    {
        var map = new Pixmap<Color32>(1, 1);
        Assert.Equal("Pixmap<Color32>.ToBytes(): DXT1 not supported",
            Assert.Throws<ArgumentException>(() => map.ToBytes(TextureFormat.DXT1)).Message);
        // The format is judged before the length, so even an empty buffer gets this message.
        Assert.Equal("Pixmap<Color32>.FromBytes(): DXT1 not supported",
            Assert.Throws<ArgumentException>(() => map.FromBytes([], TextureFormat.DXT1)).Message);
    }

    [Fact]
    public void Dithering_hands_the_error_on()
    {
        // 100 becomes 0; of the 100 that are missing 7, 3, 5 and 1 sixteenths go right and to the row after.
        var map = new Pixmap<Color32>(3, 2);
        map[1, 0] = new(100, 0, 0, 0);
        // Values other than 100 are returned unchanged and add no error of their own. The shares
        // are rounded: 43.75 to 44, 18.75 to 19, 31.25 to 31 and 6.25 to 6.
        map.FloydSteinberg(c => c.r == 100 ? default : c);
        Assert.Equal([0, 0, 44, 19, 31, 6], map.pixels.Select(c => (int)c.r));

        var floats = new Pixmap<Color>(1, 2, new(0.75f, 0, 0));
        // Raising 0.75 to 1 leaves an error of -0.25. Five sixteenths of it go to the pixel below,
        // whose 0.67 still rounds up to 1.
        floats.FloydSteinberg(c => c with { r = c.r >= 0.5f ? 1 : 0 });
        Assert.Equal([1, 1], floats.pixels.Select(c => c.r));
    }

    [Fact]
    public void Dithered_paintings_survive_16_bits()
    {
        var map = new Pixmap<Color32>(40, 30);
        map.Fill((x, y) => new((byte)(x * 6), (byte)(y * 8), (byte)(x * y), 255));
        var mean = map.pixels.Average(c => c.r);
        map.FloydSteinberg(TextureFormat.RGB24);
        // RGB24 holds these opaque colours exactly, so there is no error to spread and the 6
        // stays.
        Assert.Equal(6, map[1, 0].r);

        map.FloydSteinberg(TextureFormat.RGBA4444);
        // Single pixels move by several steps, but the error handed on keeps the average
        // brightness within 1.
        Assert.Equal(mean, map.pixels.Average(c => c.r), 1.0);
        var copy = new Pixmap<Color32>(40, 30);
        copy.FromBytes(map.ToBytes(TextureFormat.RGBA4444), TextureFormat.RGBA4444);
        // After dithering, the colours are ones that RGBA4444 can hold, so packing loses nothing
        // more.
        Assert.Equal(map.pixels, copy.pixels);
    }
}
