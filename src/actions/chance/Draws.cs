using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Random draws among the numbers that a rule allows.</summary>
internal static class Draws
{
    private const int PlainTries = 50;

    /// <summary>
    /// A number from <paramref name="first"/> up to, but not including, <paramref name="end"/>. Only one rule counts: the first one that
    /// allows at least one of these numbers. If there is no such rule, all numbers are allowed.
    /// </summary>
    public static int Number(int first, int end, params ReadOnlySpan<Func<int, bool>> rules)
    {
        // Nearly always a plain draw soon keeps the first rule. Then a large range needs no list of all its numbers.
        for (var tries = 0; tries < PlainTries && rules.Length > 0; tries++)
        {
            var number = Rng.Range(first, end);
            if (rules[0](number)) return number;
        }
        foreach (var rule in rules)
        {
            var allowed = Enumerable.Range(first, Math.Max(0, end - first)).Where(rule).ToList();
            if (allowed.Count > 0) return Rng.Pick(allowed);
        }
        return Rng.Range(first, end);
    }

    /// <summary>
    /// An index below <paramref name="count"/>, as likely as its weight. The result is -1 when all allowed weights are 0.
    /// </summary>
    public static int Weighted(List<Var<float>> weights, int count, Func<int, bool>? allowed = null)
    {
        var total = 0f;
        for (var i = 0; i < count; i++) total += WeightOf(i);

        var left = Rng.Range(0, total);
        var lastWeighted = -1;
        for (var i = 0; i < count; i++)
        {
            var weight = WeightOf(i);
            if (weight == 0) continue;
            left -= weight;
            if (left < 0) return i;
            lastWeighted = i;
        }

        // Rounding can leave a tiny rest after all weights have been subtracted. The draw then falls on the last index with a weight.
        return lastWeighted;

        float WeightOf(int i)
        {
            if (allowed != null && !allowed(i)) return 0;
            // An index without an entry in the list has the weight 1.
            return i < weights.Count ? MathF.Max(0, weights[i].Value) : 1;
        }
    }
}
