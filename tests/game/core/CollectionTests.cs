/*
 * Exercises the list, array and search helpers of CollectionsUtils, the fixed-size CircularQueue
 * and the CurveSegmentIterator on small literal data. The class has no base class, so no game is
 * started for it. The tests share just the array odd, which they only read.
 */
using Kelvo.ToolKit.Core;

namespace JollyDish.Tests.Core;

public sealed class CollectionTests
{
    private static readonly int[] odd = [1, 3, 5];

    /// <summary>
    /// Negative bounds count from the end, and the end is exclusive: 1 to -1 means 1 to 3, so "bc".
    /// Bounds beyond the list are clamped, crossed ones give nothing.
    /// </summary>
    [Theory]
    [InlineData(1, -1, "bc")]
    [InlineData(-2, 4, "cd")]
    [InlineData(3, 1, "")]
    [InlineData(-10, 10, "abcd")]
    public void Slices_count_from_both_ends(int start, int end, string expected) =>
        Assert.Equal(expected, string.Concat(CollectionsUtils.Slice("abcd".ToList(), start, end)));

    [Fact]
    public void Missing_elements_have_a_default()
    {
        Assert.Equal((7, 5, 7),
            (CollectionsUtils.Get(odd, -1, 7), CollectionsUtils.Get(odd, 2, 7), CollectionsUtils.SafeGet<int>(null, 0, 7)));
        Assert.Equal(0, CollectionsUtils.FirstElement(odd.Where(n => n > 9)));
    }

    [Fact]
    public void Lists_and_arrays_are_cut_or_filled()
    {
        List<int>? list = null;
        // Resize returns the change in length, and the tuple runs left to right: null becomes [9,
        // 9], which is 2, then one entry is cut, which is -1.
        Assert.Equal((2, -1), (CollectionsUtils.Resize(ref list, 2, 9), CollectionsUtils.Resize(ref list, 1)));
        Assert.Equal([9], list);
        int[]? array = [1, 2];
        Assert.Equal((2, -1), (CollectionsUtils.Resize(ref array, 4, 9), CollectionsUtils.Resize(ref array, 3)));
        Assert.Equal([1, 2, 9], array);
    }

    /// <summary>
    /// From index 2 the walk goes right to the first 1 and over the equal 1 to index 4, where the 2
    /// stops it. A tie between both sides goes right, and NaN must not keep it going.
    /// </summary>
    [Theory]
    [InlineData(new float[] { 5, 3, 4, 1, 1, 2 }, 2, 4)]
    [InlineData(new float[] { 1, 1, 2, 3 }, 3, 0)]
    [InlineData(new float[] { 1, 2, 3 }, 0, 0)]
    [InlineData(new float[] { 1, 2, 1 }, 1, 2)]
    [InlineData(new float[] { float.NaN, float.NaN, float.NaN, float.NaN }, 1, 1)]
    public void The_walk_to_a_minimum_crosses_plateaus(float[] metrics, int from, int expected) =>
        Assert.Equal(expected, CollectionsUtils.IndexOfLocalMinimum(metrics, metric => metric, from));

    [Theory]
    [InlineData(0, -1, 0)]
    [InlineData(3, 1, 1)]
    [InlineData(4, -1, 2)]
    [InlineData(6, -1, 3)]
    public void Sorted_lists_are_searched(int key, int at, int insertAt)
    {
        Assert.Equal(at, CollectionsUtils.BinarySearch(odd, key, (a, b) => a.CompareTo(b)));
        Assert.Equal(insertAt, CollectionsUtils.InsertionSearch(odd, key, (a, b) => a.CompareTo(b)));
    }

    [Fact]
    public void A_ring_forgets_its_oldest_entry()
    {
        var ring = new CircularQueue<int>(3);
        foreach (var n in new[] { 1, 2, 3, 4 })
            ring.Enqueue(n);
        Assert.True(ring.IsFull);
        Assert.Equal(2, ring.Dequeue());
        ring.Enqueue(5);
        // Enumerating the ring takes its entries out, which is why the Dequeue below finds nothing
        // and throws.
        Assert.Equal([3, 4, 5], ring);
        Assert.Throws<InvalidOperationException>(() => ring.Dequeue());
    }

    [Fact]
    public void Two_threads_can_empty_a_ring_together()
    {
        const int entries = 200_000;
        // Room for all entries keeps Fill from overwriting any. A lost entry would leave both
        // drains looping.
        var ring = new CircularQueue<int>(entries);
        var taken = 0;
        Parallel.Invoke(Fill, Drain, Drain);
        Assert.Equal(entries, taken);

        void Fill()
        {
            for (var n = 0; n < entries; n++) ring.Enqueue(n);
        }

        void Drain()
        {
            while (Volatile.Read(ref taken) < entries)
                foreach (var _ in ring) Interlocked.Increment(ref taken);
        }
    }

    /// <summary>
    /// Each pair of neighbours gives one segment, with the outer points doubled where a neighbour
    /// is missing.
    /// </summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("a", "")]
    [InlineData("ab", "aabb")]
    [InlineData("abcd", "aabc abcd bcdd")]
    public void Curve_segments_repeat_the_end_points(string points, string expected)
    {
        var segments = new List<string>();
        for (var walk = new CurveSegmentIterator<char>(points); walk.MoveNext();)
            segments.Add($"{walk.p0}{walk.p1}{walk.p2}{walk.p3}");
        Assert.Equal(expected, string.Join(' ', segments));
    }
}
