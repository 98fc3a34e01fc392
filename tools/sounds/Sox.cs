namespace Kelvo.Sounds;

/// <summary>Sends samples through the effects of the program SoX.</summary>
public static class Sox
{
    public static float[] Apply(float[] samples, int rate, params string[] effects)
    {
        using var scratch = new Scratch();
        WaveFile.Write(scratch["in.wav"], samples, rate);
        Programs.Run("sox", ["-R", "-D", scratch["in.wav"], "-r", $"{OggFile.Rate}", scratch["out.wav"], .. effects]);
        return WaveFile.Read(scratch["out.wav"]);
    }
}
