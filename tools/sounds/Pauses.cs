namespace Kelvo.Sounds;

/// <summary>Finds where speech pauses between its sounds.</summary>
public static class Pauses
{
    /// <summary>Longer than the silence before a "t" or "k".</summary>
    private const double Shortest = 0.12;

    private const float Faint = 0.02f;

    /// <summary>The middles of the pauses, as indices of samples.</summary>
    public static List<int> Find(float[] samples, int rate)
    {
        var limit = samples.Max(Math.Abs) * Faint;
        var pauses = new List<int>();
        var heard = Array.FindIndex(samples, sample => Math.Abs(sample) > limit);
        for (var i = heard; i < samples.Length; i++)
        {
            if (Math.Abs(samples[i]) <= limit) continue;
            if (i - heard > Shortest * rate) pauses.Add((heard + i) / 2);
            heard = i;
        }
        return pauses;
    }
}
