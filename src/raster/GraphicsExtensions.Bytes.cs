using System.Buffers.Binary;
using System.Runtime.InteropServices;
using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// Turns pixels into raw bytes, row after row without gaps. Saved paintings contain these bytes, so the layouts must never change.
/// </summary>
public static partial class GraphicsExtensions
{
    /// <summary>
    /// A channel with four bits goes from 0 to 15, and a channel with eight bits goes from 0 to 255. So one step of the first is as large
    /// as 17 steps of the second.
    /// </summary>
    private const int FourBitStep = 17;

    public static byte[] ToBytes(this Pixmap<Color32> pixmap, TextureFormat format) => pixmap.ToBytes(data: null, 0, format);
    public static byte[] ToBytes(this Pixmap<Color32> pixmap, byte[]? data, TextureFormat format) => pixmap.ToBytes(data, 0, format);

    /// <summary>
    /// Writes the bytes into <paramref name="data"/> from the offset on. Without data, the offset must be 0, and a new buffer is made.
    /// </summary>
    public static byte[] ToBytes(this Pixmap<Color32> pixmap, byte[]? data, int offset, TextureFormat format)
    {
        var size = BytesPerPixel(format, nameof(ToBytes));
        var pixels = pixmap.pixels.AsSpan(0, pixmap.count);
        data ??= new byte[checked(pixels.Length * size)];
        var bytes = CheckedSlice(data, offset, pixels.Length, size);
        if (format == TextureFormat.RGBA32) MemoryMarshal.AsBytes(pixels).CopyTo(bytes);
        else
            for (var i = 0; i < pixels.Length; i++) Pack(pixels[i], bytes.Slice(i * size, size), format);
        return data;
    }

    public static void FromBytes(this Pixmap<Color32> pixmap, byte[] data, TextureFormat format) => pixmap.FromBytes(data, 0, format);

    public static void FromBytes(this Pixmap<Color32> pixmap, byte[] data, int offset, TextureFormat format)
    {
        var size = BytesPerPixel(format, nameof(FromBytes));
        var pixels = pixmap.pixels.AsSpan(0, pixmap.count);
        var bytes = CheckedSlice(data, offset, pixels.Length, size);
        if (format == TextureFormat.RGBA32) bytes.CopyTo(MemoryMarshal.AsBytes(pixels));
        else
            for (var i = 0; i < pixels.Length; i++) pixels[i] = Unpack(bytes.Slice(i * size, size), format);
    }

    private static Span<byte> CheckedSlice(byte[] data, int offset, int count, int size)
    {
        if (offset < 0 || offset + (long)count * size > data.Length)
            throw new ArgumentOutOfRangeException(nameof(offset),
                $"{count} pixels of {size} bytes from {offset} on do not fit into {data.Length} bytes");
        return data.AsSpan(offset, count * size);
    }

    private static int BytesPerPixel(TextureFormat format, string operation) => format switch
    {
        TextureFormat.Alpha8 => 1,
        TextureFormat.ARGB4444 or TextureFormat.RGBA4444 or TextureFormat.RGB565 => 2,
        TextureFormat.RGB24 => 3,
        TextureFormat.RGBA32 or TextureFormat.ARGB32 or TextureFormat.BGRA32 => 4,
        _ => throw new ArgumentException($"Pixmap<Color32>.{operation}(): {format} not supported"),
    };

    private static void Pack(Color32 c, Span<byte> bytes, TextureFormat format)
    {
        switch (format)
        {
            case TextureFormat.Alpha8: bytes[0] = c.a; break;
            case TextureFormat.ARGB4444: Write(FourBitsEach(c.a, c.r, c.g, c.b), bytes); break;
            case TextureFormat.RGBA4444: Write(FourBitsEach(c.r, c.g, c.b, c.a), bytes); break;
            case TextureFormat.RGB565: Write(c.r * 31 / 255 << 11 | c.g * 63 / 255 << 5 | c.b * 31 / 255, bytes); break;
            case TextureFormat.RGB24:
                bytes[0] = c.r;
                bytes[1] = c.g;
                bytes[2] = c.b;
                break;
            case TextureFormat.ARGB32:
                bytes[0] = c.a;
                bytes[1] = c.r;
                bytes[2] = c.g;
                bytes[3] = c.b;
                break;
            case TextureFormat.BGRA32:
                bytes[0] = c.b;
                bytes[1] = c.g;
                bytes[2] = c.r;
                bytes[3] = c.a;
                break;
        }
    }

    private static Color32 Unpack(ReadOnlySpan<byte> bytes, TextureFormat format)
    {
        switch (format)
        {
            case TextureFormat.Alpha8: return new(0, 0, 0, bytes[0]);
            case TextureFormat.RGB24: return new(bytes[0], bytes[1], bytes[2]);
            case TextureFormat.ARGB32: return new(bytes[1], bytes[2], bytes[3], bytes[0]);
            case TextureFormat.BGRA32: return new(bytes[2], bytes[1], bytes[0], bytes[3]);
        }
        var word = BinaryPrimitives.ReadUInt16LittleEndian(bytes);
        // Pack and Unpack both round RGB565 down, so a picture gets a little darker each time it is packed and unpacked.
        // Paintings are saved in other formats.
        if (format == TextureFormat.RGB565)
            return new((byte)((word >> 11) * 255 / 31), (byte)((word >> 5 & 63) * 255 / 63), (byte)((word & 31) * 255 / 31));
        byte FourBits(int shift) => (byte)((word >> shift & 15) * FourBitStep);
        return format == TextureFormat.ARGB4444
            ? new(FourBits(8), FourBits(4), FourBits(0), FourBits(12))
            : new(FourBits(12), FourBits(8), FourBits(4), FourBits(0));
    }

    private static int FourBitsEach(byte first, byte second, byte third, byte fourth) =>
        first / FourBitStep << 12 | second / FourBitStep << 8 | third / FourBitStep << 4 | fourth / FourBitStep;

    private static void Write(int word, Span<byte> bytes) => BinaryPrimitives.WriteUInt16LittleEndian(bytes, (ushort)word);
}
