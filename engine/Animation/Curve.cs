namespace Kelvo.Engine;

/// <summary>A point of a curve with its slopes, in value per second.</summary>
public record struct Key(float Time, float Value, float In = 0, float Out = 0);

/// <summary>
/// A value over time. Between two keys the curve is a cubic Hermite spline; before the first and after the last key the value stays
/// constant.
/// </summary>
public sealed class Curve
{
    // With this attribute, a copy of an object also gets the keys of its curves.
    [Authored] private List<Key> keys = [];

    public Curve() { }

    public Curve(params ReadOnlySpan<Key> keys)
    {
        foreach (var key in keys) Add(key);
    }

    /// <summary>A straight line from one point to another.</summary>
    public static Curve Linear(float fromTime, float from, float toTime, float to)
    {
        var slope = toTime == fromTime ? 0 : (to - from) / (toTime - fromTime);
        return new(new Key(fromTime, from, slope, slope), new Key(toTime, to, slope, slope));
    }

    /// <summary>A curve from one point to another that is flat at both ends.</summary>
    public static Curve Smooth(float fromTime, float from, float toTime, float to) => new(new Key(fromTime, from), new Key(toTime, to));

    public int Count => keys.Count;
    public IReadOnlyList<Key> Keys => keys;
    public Key this[int index] => keys[index];
    public float Length => keys.Count == 0 ? 0 : keys[^1].Time;

    /// <summary>Returns the index of the new key. The key goes behind all keys of the same time.</summary>
    public int Add(Key key)
    {
        var index = keys.Count;
        while (index > 0 && keys[index - 1].Time > key.Time) index--;
        keys.Insert(index, key);
        return index;
    }

    public int Add(float time, float value) => Add(new Key(time, value));

    /// <summary>Replaces a key and returns its new index.</summary>
    public int Move(int index, Key key)
    {
        keys.RemoveAt(index);
        return Add(key);
    }

    public void Remove(int index) => keys.RemoveAt(index);

    /// <summary>The value at a time; it is 0 when there are no keys.</summary>
    public float Evaluate(float time)
    {
        if (keys.Count == 0) return 0;
        if (time <= keys[0].Time) return keys[0].Value;
        if (time >= keys[^1].Time) return keys[^1].Value;
        int low = 0, high = keys.Count - 1;
        while (high - low > 1)
        {
            var middle = (low + high) / 2;
            if (keys[middle].Time <= time) low = middle;
            else high = middle;
        }
        return Between(keys[low], keys[high], time);
    }

    private static float Between(in Key a, in Key b, float time)
    {
        var length = b.Time - a.Time;
        // An infinite slope makes a step: the first value holds until the next key.
        if (float.IsInfinity(a.Out) || float.IsInfinity(b.In)) return a.Value;
        float t = (time - a.Time) / length, t2 = t * t, t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * length * a.Out
            + (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * length * b.In;
    }
}
