using System.Buffers.Binary;
using NVorbis;

namespace Kelvo.Engine;

/// <summary>Reads Ogg Vorbis files.</summary>
internal static class OggSound
{
    private const int PageHeaderLength = 27;

    /// <summary>
    /// The limit for all channels together, which is about nine minutes in stereo. A damaged file may claim any length, and memory is
    /// allocated for the whole length.
    /// </summary>
    private const int MostSamples = 48 << 20;

    /// <summary>Reads the number of channels, the rate and the number of samples of each channel. No decoder is needed for this.</summary>
    public static (int channels, int rate, int samples) ReadHeader(ReadOnlySpan<byte> ogg)
    {
        // The first packet begins with its type and name (7 bytes), its version (4), the number of channels (1) and the rate (4).
        const int channelsAt = 11, rateAt = 12, rateEnd = 16;
        var packet = ogg.IndexOf("\u0001vorbis"u8);
        if (!ogg.StartsWith("OggS"u8) || packet < 0 || ogg.Length < packet + rateEnd)
            throw new InvalidDataException("This is no Ogg Vorbis file");
        int channels = ogg[packet + channelsAt];
        var rate = BinaryPrimitives.ReadInt32LittleEndian(ogg[(packet + rateAt)..]);
        var page = ogg.LastIndexOf("OggS"u8);
        if (channels is not (1 or 2)) throw new InvalidDataException("Sounds have one or two channels");
        if (rate <= 0 || ogg.Length < page + PageHeaderLength) throw new InvalidDataException("The sound's header is damaged");
        // Each page contains the number of all samples up to its end, so the last page tells the length of the sound.
        const int samplesAt = 6;
        var samples = BinaryPrimitives.ReadInt64LittleEndian(ogg[(page + samplesAt)..]);
        if (samples < 0 || samples > MostSamples / channels) throw new InvalidDataException("The sound is too long");
        return (channels, rate, (int)samples);
    }

    /// <summary>Calls <paramref name="progress"/> after every piece with the number of decoded samples of each channel.</summary>
    /// <exception cref="InvalidDataException">The sound is damaged. The message says how, for example "it has no end".</exception>
    public static void Decode(byte[] ogg, short[] into, int channels, Action<int> progress)
    {
        OggHeaders.Check(new FiniteStream(ogg));
        using var decoder = new StreamDecoder(OggPackets.Open(new FiniteStream(ogg)));
        var piece = new float[4096 * channels];
        var done = 0;
        while (done < into.Length)
        {
            var count = Math.Min(decoder.Read(piece, 0, piece.Length), into.Length - done);
            if (count <= 0) return;
            ToShorts(piece.AsSpan(0, count), into.AsSpan(done));
            done += count;
            progress(done / channels);
        }
    }

    public static void ToShorts(ReadOnlySpan<float> from, Span<short> to)
    {
        for (var i = 0; i < from.Length; i++) to[i] = (short)(Math.Clamp(from[i], -1, 1) * short.MaxValue);
    }

    /// <summary>
    /// When the end of a file is missing, the decoder asks for more bytes for ever. This stream then throws an exception.
    /// </summary>
    private sealed class FiniteStream(byte[] file) : MemoryStream(file)
    {
        /// <summary>At the end of the file, the decoder may try to read several times without getting bytes.</summary>
        private const int SpareReads = 1000;
        private int reads;

        public override int Read(byte[] buffer, int offset, int count)
        {
            reads++;
            // A decoder that makes progress never reads more often than there are bytes.
            if (reads > Length + SpareReads) throw new InvalidDataException("it has no end");
            return base.Read(buffer, offset, count);
        }
    }
}
