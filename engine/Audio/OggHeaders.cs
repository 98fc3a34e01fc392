using NVorbis.Contracts;

namespace Kelvo.Engine;

/// <summary>
/// Looks through the headers of a sound before the decoder does. The decoder takes memory for every number that it finds there, and a few
/// damaged bytes can claim gigabytes.
/// </summary>
internal static class OggHeaders
{
    /// <summary>The limit for all code books of a sound together; those of real sounds hold less than an eighth of it.</summary>
    private const int MostBookValues = 1 << 20;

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
        SkipText(packet);
        var count = Number(packet, 32);
        // Even an empty text has a length of 32 bits.
        if (count > packet.BitsRemaining / 32) throw new InvalidDataException("it has too many comments");
        for (; count > 0; count--) SkipText(packet);
    }

    private static void SkipText(IPacket packet) => Skip(packet, Number(packet, 32) * 8);

    private static void CheckBooks(IPacket packet)
    {
        Skip(packet, PacketNameBits);
        var values = 0L;
        for (var books = Number(packet, 8) + 1; books > 0; books--)
        {
            // Each book begins with the same 24 bits.
            Skip(packet, 24);
            var width = Number(packet, 16);
            var entries = Number(packet, 24);
            values += entries * width;
            if (width == 0 || values > MostBookValues) throw new InvalidDataException("its code books have no usable size");
            SkipLengths(packet, entries);
            SkipTable(packet, entries, width);
        }
    }

    private static void SkipLengths(IPacket packet, long entries)
    {
        var ordered = Number(packet, 1) == 1;
        if (ordered)
        {
            // After the first length, only the number of entries of each length is written.
            Skip(packet, 5);
            while (entries > 0) entries -= Number(packet, (int)long.Log2(entries) + 1);
            return;
        }
        var sparse = Number(packet, 1) == 1;
        for (; entries > 0; entries--)
            if (!sparse || Number(packet, 1) == 1) Skip(packet, 5);
    }

    private static void SkipTable(IPacket packet, long entries, long width)
    {
        var kind = Number(packet, 4);
        if (kind == 0) return;
        // The least value and the distance between values have 32 bits each.
        Skip(packet, 64);
        var bits = Number(packet, 4) + 1;
        Skip(packet, 1);
        var isGrid = kind == 1;
        var values = isGrid ? GridSide(entries, width) : entries * width;
        Skip(packet, bits * values);
    }

    /// <summary>The side of the largest grid of so many dimensions that has no more points than there are entries.</summary>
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

    /// <summary>Passes over bits whose content does not matter here.</summary>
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
