using System.Text;

namespace Kelvo.Sounds;

/// <summary>Writes samples as Ogg. The file carries the stamp of its recipe, which tells whether it is still up to date.</summary>
public static class OggFile
{
    public const int Rate = 32000;

    public static bool HasStamp(string file, string stamp)
    {
        if (!File.Exists(file)) return false;
        using var stream = File.OpenRead(file);
        var start = new byte[1024];
        var count = stream.ReadAtLeast(start, start.Length, throwOnEndOfStream: false);
        return start.AsSpan(0, count).IndexOf(Encoding.ASCII.GetBytes(stamp)) >= 0;
    }

    public static void Write(string file, float[] samples, string stamp)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using var scratch = new Scratch();
        WaveFile.Write(scratch["sound.wav"], samples, Rate);
        // A fixed serial number keeps unchanged sounds byte for byte the same.
        Programs.Run("oggenc", "-Q", "-q", "2", "-s", "1", "-c", $"recipe={stamp}", "-o", file, scratch["sound.wav"]);
    }
}
