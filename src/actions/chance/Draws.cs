using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Random draws among what a rule allows. They never try again, so they always end.</summary>
internal static class Draws
{
    /// <summary>
    /// A number from <paramref name="first"/> up to, but not including, <paramref name="end"/>. It keeps the first rule that can be kept at
    /// all; when none can, every number may come.
    /// </summary>
    public static int Number(int first, int end, params ReadOnlySpan<Func<int, bool>> rules)
    {
        foreach (var rule in rules)
        {
            var allowed = Enumerable.Range(first, Math.Max(0, end - first)).Where(rule).ToList();
            if (allowed.Count > 0) return Rng.Pick(allowed);
        }
        return Rng.Range(first, end);
    }

    /// <summary>An index below <paramref name="count"/>, as likely as its weight; -1 when all allowed weights are 0.</summary>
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

        // Rounding can leave a tiny rest, which then belongs to the last index that has a weight.
        return lastWeighted;

        float WeightOf(int i)
        {
            if (allowed != null && !allowed(i)) return 0;
            // An entry that the graph gives no weight counts 1, like the weights that actions begin with.
            return i < weights.Count ? MathF.Max(0, weights[i].Value) : 1;
        }
    }
}
