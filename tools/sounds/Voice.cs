namespace Kelvo.Sounds;

/// <summary>Spoken lines. All voices sound as if they stood in the same small room, and equally loud.</summary>
public static class Voice
{
    /// <summary>SoX cuts silence at the start only, so the end is cut while the sound is reversed.</summary>
    private static readonly string[] NoSilence = ["silence", "1", "0.005", "0.1%", "reverse", "silence", "1", "0.005", "0.1%", "reverse"];

    /// <summary>A little presence and evenness.</summary>
    private static readonly string[] Tone =
        ["highpass", "110", "equalizer", "3000", "1q", "+2", "compand", "0.01,0.15", "6:-70,-70,-40,-28,-20,-14,0,-8", "0", "-25"];

    /// <summary>As small as that of the other sounds.</summary>
    private static readonly string[] Room = ["pad", "0.02", "0.15", "reverb", "8", "60", "20", "100", "0", "-9"];

    public static float[] Render(Recipe line)
    {
        var words = line.Has("accent") ? Trim(NeuralVoice.Say(line)) : RecordedVoice.Say(line);
        return Level.Set(Sox.Apply(words, OggFile.Rate, [.. Tone, .. Room]), line.Number("level", Level.Voice));
    }

    public static float[] Trim(float[] samples) => Sox.Apply(Level.Set(samples, Level.Voice), OggFile.Rate, NoSilence);
}
