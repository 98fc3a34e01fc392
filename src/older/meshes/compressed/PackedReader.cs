using System.Buffers.Binary;

namespace Kelvo.ToolKit.SvgComponentsAndCompressor;

/// <summary>Reads little-endian numbers and packed values. Damaged data leads to an <see cref="InvalidDataException"/>.</summary>
internal sealed class PackedReader(byte[] bytes, int start = 0)
{
    public int Position { get; private set; } = start;

    public int Byte() => Take(1)[0];
    public int Int16() => BinaryPrimitives.ReadInt16LittleEndian(Take(2));
    public float Float() => BinaryPrimitives.ReadSingleLittleEndian(Take(4));

    public int Count()
    {
        var count = Int16();
        return count >= 0 ? count : throw Fault("a count is negative");
    }

    /// <summary>
    /// Reads several values that each take <paramref name="width"/> bits, least significant bit first. Unused bits of the last byte are
    /// skipped.
    /// </summary>
    public int[] UnpackBits(int count, int width)
    {
        // An int holds 31 bits besides its sign.
        if (width > 31) throw Fault($"values are {width} bits wide");
        var packed = Take((count * width + 7) / 8);
        var values = new int[count];
        var mask = (1UL << width) - 1;
        var pending = 0UL;
        var pendingBits = 0;
        var next = 0;
        for (var i = 0; i < count; i++)
        {
            while (pendingBits < width)
            {
                pending |= (ulong)packed[next] << pendingBits;
                next++;
                pendingBits += 8;
            }
            values[i] = (int)(pending & mask);
            pending >>= width;
            pendingBits -= width;
        }
        return values;
    }

    public InvalidDataException Fault(string what) => new($"{what} (at byte {Position})");

    private ReadOnlySpan<byte> Take(int length)
    {
        if (length > bytes.Length - Position) throw Fault("the data ends early");
        Position += length;
        return bytes.AsSpan(Position - length, length);
    }
}
