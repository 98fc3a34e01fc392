/*
 * Checks weighted sums of pixel elements that are read back in the element's own type. The first
 * test sends its terms through Sum, which takes a fresh accumulator from the factory, adds the
 * terms and reads once. The second holds concrete accumulators, so that it can read, reset and
 * subtract between additions. The last covers what the factory returns.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace JollyDish.Tests.Raster;

public sealed class AccumulatorTests
{
    private static T Sum<T>(params (T value, float weight)[] terms)
    {
        var accumulator = Accumulator<T>.Create()!;
        foreach (var (value, weight) in terms) accumulator.Add(value, weight);
        return accumulator.Get();
    }

    [Fact]
    public void Sums_are_rounded_and_clamped_to_the_type()
    {
        // Rounding waits until the sum is read: 100 + 50.5 = 150.5 gives 151.
        Assert.Equal(151, Sum<byte>((200, 0.5f), (101, 0.5f)));
        Assert.Equal(255, Sum<byte>((200, 1), (100, 1)));
        Assert.Equal(128, Sum<byte>((255, 0.5f)));
        Assert.Equal(-3, Sum<sbyte>((-3, 1)));
        Assert.Equal(-2, Sum<sbyte>((-17, 0.1f)));
        Assert.Equal(-128, Sum<sbyte>((-100, 2)));
        Assert.Equal(0u, Sum<uint>((2, -1)));
        Assert.Equal(int.MaxValue, Sum<int>((int.MaxValue, 3)));
        // A weighted integer passes through float, whose 24 bits of precision lose the final 1;
        // the unweighted Add in the next test keeps it.
        Assert.Equal(1 << 24, Sum<int>(((1 << 24) + 1, 1)));
        Assert.Equal(new Color(2, 2, 2, 2), Sum<Color>((Color.White, 2)));
        Assert.Equal(new Color32(255, 0, 0, 255), Sum<Color32>((new(255, 0, 0), 0.5f), (new(255, 0, 0), 0.5f)));
        Assert.Equal(new Vector3(1, 2, 3), Sum<Vector3>((new(2, 4, 6), 0.5f)));
        Assert.True(Sum((true, 0.5f), (false, 0.5f)));
        Assert.False(Sum((true, 0.4f), (false, 0.6f)));
    }

    [Fact]
    public void Reading_scales_but_keeps_the_sum()
    {
        var numbers = new IntAccumulator();
        numbers.Add((1 << 24) + 1);
        Assert.Equal((1 << 24) + 1, numbers.Get());
        numbers.Reset();
        numbers.Add(3, 0.1f);
        // The factor is applied before rounding, so a sum of 0.3 reads as 0 but ten times it as 3.
        Assert.Equal((0, 3), (numbers.Get(), numbers.Get(10)));

        var colors = new Color32Accumulator();
        colors.Add(new(10, 20, 30, 40));
        Assert.Equal(new(5, 10, 15, 20), colors.Get(0.5f));
        colors.Sub(new(10, 0, 0, 0));
        Assert.Equal(new(0, 20, 30, 40), colors.Get());
    }

    [Fact]
    public void Some_elements_cannot_be_added()
    {
        Assert.Null(Accumulator<Vector2i>.Create());
        Assert.Null(Accumulator<string>.Create());
        // The running sum lives in the instance, so two callers must not be given the same one.
        Assert.NotSame(Accumulator<byte>.Create(), Accumulator<byte>.Create());
    }
}
