using System.Globalization;

namespace Kelvo.Sounds;

/// <summary>Spoken lines. The text is spoken slowly and then sped up, which makes the speaker small and bright like a child.</summary>
public static class Voice
{
    public static float[] Render(Recipe line, Recipe speaker)
    {
        var size = Setting("size", 1.15);
        var spoken = Path.GetTempFileName();
        var shaped = Path.GetTempFileName() + ".wav";
        try
        {
            OggFile.Run("espeak-ng", "-v", speaker.Options["voice"], "-p", Text(Setting("pitch", 60)),
                "-s", Text(Math.Round(Setting("speed", 140) / size)), "-g", Text(Setting("gap", 2)), "-w", spoken, line.Text!);
            OggFile.Run("sox", ["-R", spoken, "-b", "16", "-c", "1", shaped, .. Effects(size)]);
            return Level.Set(WaveFile.Read(shaped), line.Number("level", Level.Voice));
        }
        finally
        {
            File.Delete(spoken);
            File.Delete(shaped);
        }

        double Setting(string name, double otherwise) => line.Number(name, speaker.Number(name, otherwise));
    }

    static string[] Effects(double size) =>
    [
        "speed", Text(size), "rate", Text(OggFile.Rate),
        "silence", "1", "0.01", "0.3%", "reverse", "silence", "1", "0.01", "0.3%", "reverse",
        "highpass", "140", "equalizer", "280", "1q", "+3", "equalizer", "3000", "1q", "+2", "treble", "-5", "6500",
        "compand", "0.01,0.15", "6:-70,-70,-40,-28,-20,-14,0,-8",
        "pad", "0.02", "0.25", "reverb", "12", "60", "25", "100", "0", "-6",
    ];

    static string Text(double number) => number.ToString(CultureInfo.InvariantCulture);
}
