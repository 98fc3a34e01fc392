using NVorbis.Contracts;

namespace Kelvo.Engine;

/// <summary>
/// Checks the headers of a sound before the decoder reads them. The decoder allocates as much memory as the headers ask for, and a few
/// damaged bytes can ask for gigabytes.
/// </summary>
internal static class OggHeaders
{
    /// <summary>The limit for all code books of a sound together. Real sounds have less than an eighth of this.</summary>
    private const int MostBookValues = 1 << 20;

    /// <summary>Each header begins with its type, which is one byte, and the six letters "vorbis".</summary>
    private const int PacketNameBits = 7 * 8;

    /// <exception cref="InvalidDataException">The headers are damaged.</exception>
    public static void Check(Stream ogg)
    {
        var packets = OggPackets.Open(ogg);
        // The first header has no counts that could be too large.
        Next(packets);
        CheckComments(Next(packets));
        CheckBooks(Next(packets));
    }

    private static IPacket Next(OggPackets packets) =>
        packets.GetNextPacket() ?? throw new InvalidDataException("its headers are missing");

    private static void CheckComments(IPacket packet)
    {
        Skip(packet, PacketNameBits);
        // The first text is the name of the program that made the file.
        SkipText(packet);
        var count = Number(packet, 32);
        // Each text begins with its length, which takes 32 bits.
        if (count > packet.BitsRemaining / 32) throw new InvalidDataException("it has too many comments");
        for (; count > 0; count--) SkipText(packet);
    }

    private static void SkipText(IPacket packet) => Skip(packet, Number(packet, 32) * 8);

    private static void CheckBooks(IPacket packet)
    {
        Skip(packet, PacketNameBits);
        var values = 0L;
        // The header contains the number of books minus 1.
        for (var books = Number(packet, 8) + 1; books > 0; books--)
        {
            // Each book begins with the same 24 bits.
            Skip(packet, 24);
            var dimensions = Number(packet, 16);
            var entries = Number(packet, 24);
            values += entries * dimensions;
            if (dimensions == 0 || values > MostBookValues) throw new InvalidDataException("its code books have no usable size");
            SkipLengths(packet, entries);
            SkipTable(packet, entries, dimensions);
        }
    }

    private static void SkipLengths(IPacket packet, long entries)
    {
        const int lengthBits = 5;
        var ordered = Number(packet, 1) == 1;
        if (ordered)
        {
            // The entries are sorted by length. So the header holds only the first length, and then the number of entries that have this
            // length, the next length and so on.
            Skip(packet, lengthBits);
            // Each of these numbers has just enough bits to count the entries that are left.
            while (entries > 0) entries -= Number(packet, (int)long.Log2(entries) + 1);
            return;
        }
        // In a sparse book, one bit before each length tells whether the entry has a length.
        var sparse = Number(packet, 1) == 1;
        for (; entries > 0; entries--)
            if (!sparse || Number(packet, 1) == 1) Skip(packet, lengthBits);
    }

    private static void SkipTable(IPacket packet, long entries, long dimensions)
    {
        var kind = Number(packet, 4);
        var hasTable = kind != 0;
        if (!hasTable) return;
        // The least value and the distance between values have 32 bits each.
        Skip(packet, 64);
        var bits = Number(packet, 4) + 1;
        // The next bit tells how the decoder adds up the values. It does not change their number.
        Skip(packet, 1);
        // All axes of a grid have the same values, so the table holds the values of one axis.
        var isGrid = kind == 1;
        var values = isGrid ? GridSide(entries, dimensions) : entries * dimensions;
        Skip(packet, bits * values);
    }

    /// <summary>
    /// The number of points along one side of a grid. The grid is as large as possible without having more points than there are entries.
    /// </summary>
    private static long GridSide(long entries, long dimensions)
    {
        var side = 0L;
        while (Math.Pow(side + 1, dimensions) <= entries) side++;
        return side;
    }

    private static long Number(IPacket packet, int bits)
    {
        Require(packet, bits);
        return (long)packet.ReadBits(bits);
    }

    /// <summary>Moves on by some bits without reading them.</summary>
    private static void Skip(IPacket packet, long bits)
    {
        Require(packet, bits);
        packet.SkipBits((int)bits);
    }

    private static void Require(IPacket packet, long bits)
    {
        if (bits > packet.BitsRemaining) throw new InvalidDataException("its headers end early");
    }
}
