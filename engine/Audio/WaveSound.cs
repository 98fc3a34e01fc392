using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Kelvo.Engine;

/// <summary>Reads WAV files with samples of 16 bits, which is their usual kind. The game's own sounds are Ogg files.</summary>
internal static class WaveSound
{
    private const int FileHeaderLength = 12, ChunkHeaderLength = 8, FormatLength = 16;

    public static bool IsWave(ReadOnlySpan<byte> file) => file.StartsWith("RIFF"u8) && file.Length > FileHeaderLength;

    /// <exception cref="InvalidDataException">The file is damaged, or has samples of another kind.</exception>
    public static AudioClip Read(string name, ReadOnlySpan<byte> file)
    {
        const int channelsAt = 2, rateAt = 4, bitsAt = 14;
        var format = Chunk(file, "fmt "u8);
        if (format.Length < FormatLength) throw new InvalidDataException("The sound's header is damaged");
        var channels = BinaryPrimitives.ReadInt16LittleEndian(format[channelsAt..]);
        var rate = BinaryPrimitives.ReadInt32LittleEndian(format[rateAt..]);
        var bits = BinaryPrimitives.ReadInt16LittleEndian(format[bitsAt..]);
        if (channels is not (1 or 2) || rate <= 0 || bits != 16)
            throw new InvalidDataException("WAV files need one or two channels and samples of 16 bits");

        var stored = MemoryMarshal.Cast<byte, short>(Chunk(file, "data"u8));
        var samples = new float[stored.Length];
        for (var i = 0; i < samples.Length; i++) samples[i] = (float)stored[i] / short.MaxValue;
        return new AudioClip(name, samples, channels, rate);
    }

    /// <summary>A WAV file consists of chunks, each with its name and length before it.</summary>
    private static ReadOnlySpan<byte> Chunk(ReadOnlySpan<byte> file, ReadOnlySpan<byte> name)
    {
        const int lengthAt = 4;
        var rest = file[FileHeaderLength..];
        while (rest.Length >= ChunkHeaderLength)
        {
            var content = rest[ChunkHeaderLength..];
            var stated = BinaryPrimitives.ReadUInt32LittleEndian(rest[lengthAt..]);
            var length = (int)Math.Min(stated, content.Length);
            if (rest.StartsWith(name)) return content[..length];
            // A chunk of odd length is followed by one unused byte.
            var next = Math.Min(length + length % 2, content.Length);
            rest = content[next..];
        }
        throw new InvalidDataException("A part of the sound is missing");
    }
}
