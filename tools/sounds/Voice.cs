using System.Globalization;

namespace Kelvo.Sounds;

/// <summary>Spoken lines, in voices that were made from people's recordings: children must understand every word.</summary>
public static class Voice
{
    public static float[] Render(Recipe line, Recipe speaker)
    {
        string written = Path.GetTempFileName(), spoken = Path.GetTempFileName(), shaped = Path.GetTempFileName() + ".wav";
        try
        {
            File.WriteAllText(written, line.Text!);
            OggFile.Run("text2wave", "-eval", SetUp(line, speaker), "-o", spoken, written);
            OggFile.Run("sox",
                ["-R", spoken, "-b", "16", "-c", "1", shaped, .. Effects, .. line.Text!.Contains(' ') ? [] : SlowDown, .. Room]);
            return Level.Set(WaveFile.Read(shaped), line.Number("level", Level.Voice));
        }
        finally
        {
            foreach (var file in (string[])[written, spoken, shaped]) File.Delete(file);
        }
    }

    /// <summary>Chooses the voice, raises and slows it, and teaches it the words below the speaker: "hmm: hh ah m".</summary>
    private static string SetUp(Recipe line, Recipe speaker)
    {
        var words = speaker.Lines.Select(l => l.Split(':')).Select(w => $"""(lex.add.entry '("{w[0]}" nn ((({w[1].Trim()}) 1))))""");
        return $"""
            (begin (voice_{speaker.Options["voice"]}) {string.Concat(words)}
              (if (symbol-bound? 'hts_engine_params) (set! hts_engine_params (append hts_engine_params
                '(("-fm" {Setting("pitch", 0)}) ("-r" {Setting("speed", 1)}) ("-jf" {Setting("melody", 1)}))))))
            """;

        string Setting(string name, double otherwise) =>
            line.Number(name, speaker.Number(name, otherwise)).ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>No silence around the words, and a little evenness.</summary>
    private static readonly string[] Effects =
    [
        "rate", $"{OggFile.Rate}",
        "silence", "1", "0.01", "0.3%", "reverse", "silence", "1", "0.01", "0.3%", "reverse",
        "highpass", "110", "equalizer", "3000", "1q", "+2",
        "compand", "0.01,0.15", "6:-70,-70,-40,-28,-20,-14,0,-8",
    ];

    /// <summary>A word alone is over before a child listens.</summary>
    private static readonly string[] SlowDown = ["tempo", "-s", "0.85"];

    /// <summary>As small as that of the other sounds.</summary>
    private static readonly string[] Room = ["pad", "0.02", "0.25", "reverb", "8", "60", "20", "100", "0", "-9"];
}
