namespace Kelvo.Engine;

/// <summary>The one random generator, which tests can seed.</summary>
public static class Rng
{
    private static Random random = new();

    static Rng() => Statics.OnReset(() => random = new());

    /// <summary>A number from 0 to 1, with both 0 and 1 included.</summary>
    public static float Value => Range(0f, 1f);

    public static void Seed(int seed) => random = new(seed);

    /// <summary>The number can be "from", but never "to". An empty range gives "from".</summary>
    public static int Range(int from, int to) => to <= from ? from : random.Next(from, to);

    /// <summary>Both bounds are included.</summary>
    public static int Inclusive(int from, int to) => (int)random.NextInt64(from, to + 1L);

    /// <summary>Both bounds are included. The number is made of 24 random bits, because a float holds 24 bits exactly.</summary>
    public static float Range(float from, float to) => from + (to - from) * (random.Next(1 << 24) / (float)((1 << 24) - 1));

    /// <summary>Returns a point anywhere in the circle.</summary>
    public static Vector2 InsideCircle(float radius = 1)
    {
        var (sin, cos) = MathF.SinCos(Range(0, MathF.Tau));
        // Without the square root, the points would lie closer together in the middle than at the edge.
        return new Vector2(cos, sin) * (radius * MathF.Sqrt(Value));
    }

    public static T Pick<T>(IReadOnlyList<T> items) => items[Range(0, items.Count)];

    /// <summary>Returns the items in random order, in a new array.</summary>
    public static T[] Shuffled<T>(IEnumerable<T> items)
    {
        var copy = items.ToArray();
        Shuffle(copy);
        return copy;
    }

    public static void Shuffle<T>(IList<T> items)
    {
        for (var i = items.Count - 1; i > 0; i--)
        {
            var j = Range(0, i + 1);
            (items[i], items[j]) = (items[j], items[i]);
        }
    }
}
