/*
 * Checks distance fields, where a pixel gets the least sum of another pixel's cost and the squared
 * distance to it. The selector's result type picks the kind of field: a number yields squared
 * distances, a flag yields the vector to the nearest seed. The signed field instead holds plain
 * distances, negative inside the shape. Least supplies the reference values by brute force.
 */
using Kelvo.Legacy.ToolKit;

namespace JollyDish.Tests.Raster;

public sealed class DistanceTests
{
    /// <summary>Compared with a plain search over all pairs of pixels.</summary>
    [Theory]
    [InlineData(12, 7, 0.1)]
    [InlineData(9, 9, 0.02)]
    [InlineData(1, 8, 0.3)]
    [InlineData(8, 1, 0.3)]
    public void Squared_distances_are_exact(int w, int h, double density)
    {
        var random = new Random(3);
        var seeds = new Pixmap<bool>(w, h);
        seeds.Fill(_ => random.NextDouble() < density);
        // At least one seed is needed, since the random fill may set none and the fields would
        // then have no source to compare.
        seeds[w - 1, 0] = true;
        var costs = seeds.Convert(seed => seed ? 0f : random.Next(60));

        // A negative cost marks a pixel that is no source. Least has no such rule and uses 1 << 20
        // instead, far above any squared distance in these small maps.
        var whole = seeds.DistanceField(seed => seed ? 0 : -1);
        var free = costs.DistanceField(cost => cost);
        for (var y = 0; y < h; y++)
            for (var x = 0; x < w; x++)
            {
                Assert.Equal(Least(seeds, seed => seed ? 0 : 1 << 20, x, y), whole[x, y]);
                Assert.Equal(Least(costs, cost => (int)cost, x, y), free[x, y]);
            }
    }

    private static int Least<T>(Pixmap<T> map, Func<T, int> cost, int x, int y) =>
        Enumerable.Range(0, map.count).Min(i => cost(map.pixels[i]) + (map.ToPoint(i) - new Vector2i(x, y)).sqrMagnitude);

    [Fact]
    public void Every_pixel_finds_the_way_to_a_single_seed()
    {
        foreach (var seed in new Vector2i[] { new(0, 9), new(9, 9), new(4, 0) })
        {
            var map = new Pixmap<bool>(10, 10);
            map[seed.x, seed.y] = true;
            // The field holds offsets, so position plus offset must land on the seed.
            map.DistanceField(v => v).Scan((x, y, way) => Assert.Equal(seed, way + new Vector2i(x, y)));
        }
    }

    [Fact]
    public void Costs_that_are_no_numbers_are_no_sources()
    {
        var map = new Pixmap<float>([float.PositiveInfinity, 0, float.NaN, float.MaxValue], 4, 1);
        map.DistanceTransform();
        // The only usable source is at index 1, so the last pixel gets 2 * 2 = 4 in place of its
        // huge cost.
        Assert.Equal([1, 0, 1, 4], map.pixels);
        // Without any source the field still holds finite numbers.
        Assert.All(new Pixmap<float>(2, 2).DistanceField(_ => float.NaN).pixels, v => Assert.Equal(19, v));
    }

    [Fact]
    public void Empty_maps_have_empty_fields()
    {
        foreach (var map in new Pixmap<int>[] { new(0, 3), new(1, 0), new(3, 0) })
            Assert.Equal(0, map.DistanceField(v => true).count + map.DistanceField(v => 0).count + map.DistanceField(v => 0f).count);
    }

    [Fact]
    public void The_signed_field_is_zero_on_the_border_of_the_shape()
    {
        var map = new Pixmap<bool>(5, 5);
        map.Apply((_, _, _) => true, new(1, 1, 3, 3));
        var field = map.SignedDistanceField(v => v, 1, 1);
        // This is the middle row, y = 2. Zero falls on the outermost pixels of the shape, not on
        // the edge between pixels.
        Assert.Equal([1, 0, -1, 0, 1], field.pixels[10..15]);
        Assert.Equal(MathF.Sqrt(2), field[4, 4]);
    }

    [Theory]
    [InlineData(100, 80, 0.5f, 1, 50, 40)]
    [InlineData(10, 10, 1, 2, 10, 10)]
    [InlineData(5, 7, 0.5f, 1, 2, 4)]
    public void The_signed_field_has_any_size(int w, int h, float scale, float quality, int w_new, int h_new)
    {
        var map = new Pixmap<byte>(w, h);
        map.Apply((_, _, _) => 255, new(0, 0, w / 2, h));
        var field = map.SignedDistanceField(v => v > 127, scale, quality);
        // Sizes round halves to even: 5 * 0.5 = 2.5 gives 2, but 7 * 0.5 = 3.5 gives 4.
        Assert.Equal(new(w_new, h_new), field.size);
        // Only the left half is filled, so the distance must be low at the left end and high at
        // the right.
        Assert.True(field[0, 0] < 0.5f && field[w_new - 1, 0] > 0.5f);
    }
}
