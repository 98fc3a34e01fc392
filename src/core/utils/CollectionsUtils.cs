using System.Diagnostics.CodeAnalysis;

namespace Kelvo.ToolKit.Core;

/// <summary>
/// Slices, look-ups with a default value, and searches. These are not extension methods, because dictionaries already have an extension
/// method named SafeGet, which adds a missing key. The SafeGet of this class adds nothing.
/// </summary>
public static class CollectionsUtils
{
    public static T? FirstElement<T>(IEnumerable<T> items) => items.FirstOrDefault();

    /// <summary>The elements from iStart to the one before iEnd. Negative positions count from the end.</summary>
    public static T[] Slice<T>(IList<T> l, int iStart, int iEnd)
    {
        var (start, end) = SliceRange(l.Count, iStart, iEnd);
        var slice = new T[end - start];
        for (var i = 0; i < slice.Length; i++) slice[i] = l[start + i];
        return slice;
    }

    public static T[] Slice<T>(IList<T> l, int iStart) => Slice(l, iStart, l.Count);

    /// <summary>
    /// Converts the positions of a slice to positions in the list. The range is empty when the end is not after the start.
    /// </summary>
    internal static (int start, int end) SliceRange(int count, int start, int end)
    {
        start = Math.Clamp(start < 0 ? start + count : start, 0, count);
        end = Math.Clamp(end < 0 ? end + count : end, 0, count);
        return (start, Math.Max(start, end));
    }

    public static T Get<K, T>(IDictionary<K, T> d, K k, T dflt = default!) => d.TryGetValue(k, out var value) ? value : dflt;

    public static T Get<T>(IList<T> l, int i, T dflt = default!) => i >= 0 && i < l.Count ? l[i] : dflt;

    public static T SafeGet<K, T>(IDictionary<K, T>? d, K k, T dflt = default!) => d == null ? dflt : Get(d, k, dflt);

    public static T SafeGet<T>(IList<T>? l, int i, T dflt = default!) => l == null ? dflt : Get(l, i, dflt);

    /// <summary>Cuts the list or fills it up to n elements. Returns by how many elements the list grew.</summary>
    public static int Resize<T>([NotNull] ref List<T>? collection, int n, T dflt = default!)
    {
        collection ??= [];
        var delta = n - collection.Count;
        if (delta < 0) collection.RemoveRange(n, -delta);
        else collection.AddRange(Enumerable.Repeat(dflt, delta));
        return delta;
    }

    public static int Resize<T>([NotNull] ref T[]? collection, int n, T dflt = default!)
    {
        var former = collection?.Length ?? 0;
        Array.Resize(ref collection, n);
        if (n > former) Array.Fill(collection, dflt, former, n - former);
        return n - former;
    }

    /// <summary>
    /// Goes from i0 towards the neighbour with the lower metric, and returns the last index before the metric rises again. Returns i0 when
    /// neither neighbour is lower than i0.
    /// </summary>
    public static int IndexOfLocalMinimum<T>(IList<T> points, Func<T, float> metric, int i0 = 0)
    {
        var last = points.Count - 1;
        var current = metric(points[i0]);
        var previous = metric(points[Math.Max(i0 - 1, 0)]);
        var next = metric(points[Math.Min(i0 + 1, last)]);
        var goesBack = previous < current && previous < next;
        // Written so that a metric that is not a number counts as the end of the way, too.
        if (!goesBack && !(next < current)) return i0;
        var step = goesBack ? -1 : 1;
        for (var i = i0 + step; i >= 0 && i <= last; i += step)
        {
            var value = metric(points[i]);
            if (!(value <= current)) return i - step;
            current = value;
        }
        return goesBack ? 0 : last;
    }

    /// <summary>
    /// Finds the index of an element that equals the key, or -1. Comparer returns a negative number when the key belongs before the
    /// element.
    /// </summary>
    public static int BinarySearch<T, T2>(IList<T> collection, T2 key, Func<T2, T, int> Comparer) =>
        BinarySearch(collection, key, Comparer, 0, collection.Count - 1);

    public static int BinarySearch<T, T2>(IList<T> collection, T2 key, Func<T2, T, int> Comparer, int low, int high)
    {
        if (high < low) return -1;
        var place = InsertionSearch(collection, key, Comparer, low, high);
        return place <= high && Comparer(key, collection[place]) == 0 ? place : -1;
    }

    /// <summary>Finds the index at which the key can be inserted so that the list stays sorted.</summary>
    public static int InsertionSearch<T, T2>(IList<T> collection, T2 key, Func<T2, T, int> Comparer) =>
        InsertionSearch(collection, key, Comparer, 0, collection.Count - 1);

    public static int InsertionSearch<T, T2>(IList<T> collection, T2 key, Func<T2, T, int> Comparer, int low, int high)
    {
        // The last index of an empty list is -1.
        if (high < 0) return 0;
        while (low < high)
        {
            var mid = (low + high) >> 1;
            var order = Comparer(key, collection[mid]);
            if (order == 0) return mid;
            if (order < 0) high = mid - 1;
            else low = mid + 1;
        }
        return Comparer(key, collection[low]) > 0 ? low + 1 : low;
    }
}
