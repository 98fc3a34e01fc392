using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Random draws among what a rule allows. They never try again, so they always end.</summary>
internal static class Draws
{
    /// <summary>A number below <paramref name="end"/> by the first rule that allows any; by no rule when none does.</summary>
    public static int Number(int first, int end, params ReadOnlySpan<Func<int, bool>> rules)
    {
        foreach (var rule in rules)
        {
            var allowed = Enumerable.Range(first, Math.Max(0, end - first)).Where(rule).ToList();
            if (allowed.Count > 0) return Rng.Pick(allowed);
        }
        return Rng.Range(first, end);
    }

    /// <summary>An index below <paramref name="count"/>, as likely as its weight; -1 when no allowed one has any.</summary>
    public static int Weighted(List<Var<float>> weights, int count, Func<int, bool>? allowed = null)
    {
        var total = 0f;
        for (var i = 0; i < count; i++) total += WeightOf(i);

        var left = Rng.Range(0, total);
        var chosen = -1;
        for (var i = 0; i < count; i++)
        {
            if (WeightOf(i) == 0) continue;
            chosen = i;
            left -= WeightOf(i);
            if (left < 0) break;
        }
        return chosen;

        // An entry that the graph gives no weight counts like the default ones.
        float WeightOf(int i)
        {
            if (allowed?.Invoke(i) == false) return 0;
            return i < weights.Count ? MathF.Max(0, weights[i].Value) : 1;
        }
    }
}
