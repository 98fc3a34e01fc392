/*
 * Converts between float samples, nominally from -1 to 1, and mono 16-bit PCM files. Write puts a
 * fixed 44-byte header before the samples, while Read searches for the data chunk and returns its
 * samples without the rate.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Kelvo.Sounds;

/// <summary>Mono 16-bit WAV files.</summary>
public static class WaveFile
{
    private const int HeaderSize = 44, FormatSize = 16;
    private const short KindPcm = 1, Channels = 1, SampleSize = 2, BitsPerSample = 16;

    public static void Write(string file, float[] samples, int rate)
    {
        using var writer = new BinaryWriter(File.Create(file));
        var size = samples.Length * SampleSize;
        writer.Write("RIFF"u8);
        // This size leaves out the first 8 bytes of the file: 100 samples give 36 + 200 = 236.
        writer.Write(HeaderSize - 8 + size);
        writer.Write("WAVEfmt "u8);
        writer.Write(FormatSize);
        writer.Write(KindPcm);
        writer.Write(Channels);
        writer.Write(rate);
        writer.Write(rate * SampleSize);
        writer.Write(SampleSize);
        writer.Write(BitsPerSample);
        writer.Write("data"u8);
        writer.Write(size);
        // Clamping comes before the cast, so 1.5 becomes 32767 instead of overflowing.
        foreach (var sample in samples) writer.Write((short)Math.Clamp(sample * 32767, -32767, 32767));
    }

    public static float[] Read(string file)
    {
        var bytes = File.ReadAllBytes(file).AsSpan();
        var data = bytes.IndexOf("data"u8);
        var length = BinaryPrimitives.ReadInt32LittleEndian(bytes[(data + 4)..]);
        // A stated length that runs past the end of the file is cut to the bytes that are there.
        var samples = MemoryMarshal.Cast<byte, short>(bytes.Slice(data + 8, Math.Min(length, bytes.Length - data - 8)));
        var result = new float[samples.Length];
        for (var i = 0; i < result.Length; i++) result[i] = samples[i] / 32768f;
        return result;
    }
}
