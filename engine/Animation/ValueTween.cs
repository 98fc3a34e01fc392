namespace Kelvo.Engine;

/// <summary>Changes one value from its present state to an end value.</summary>
public sealed class Tween<T> : Tween
{
    private readonly Func<T> get;
    private readonly Action<T> set;
    private readonly Func<T, T, float, T>? shape;
    private T start = default!, end;
    private float duration;
    private float? speed;
    private bool relative, fromGiven;
    private Ease ease = Ease.OutQuad;
    private Curve? curve;

    /// <summary>
    /// <paramref name="shape"/> computes the value from the start, the end and the progress. Without a shape, the value goes straight from
    /// the start to the end.
    /// </summary>
    internal Tween(Func<T> get, Action<T> set, T end, float seconds, Func<T, T, float, T>? shape = null)
    {
        this.get = get;
        this.set = set;
        this.end = end;
        duration = MathF.Max(0, seconds);
        this.shape = shape;
    }

    public override float Duration => duration;

    /// <summary>The number that was given as the duration now counts as a speed, in units or degrees per second.</summary>
    public Tween<T> AtSpeed() { speed = duration; return this; }

    /// <summary>The end value is relative to the start value.</summary>
    public Tween<T> Relative() { relative = true; return this; }

    /// <summary>Starts at this value and not at the present one.</summary>
    public Tween<T> From(T value)
    {
        start = value;
        fromGiven = true;
        return this;
    }

    public override Tween With(Ease ease)
    {
        this.ease = ease;
        curve = null;
        return this;
    }

    /// <summary>The curve gives the progress for each time from 0 to 1.</summary>
    public override Tween With(Curve ease) { curve = ease; return this; }

    private protected override void Begin()
    {
        if (!fromGiven) start = get();
        // Begin runs only once, so a loop does not add the start again.
        if (relative) end = Blend<T>.Default.Add(start, end);
        if (speed is { } unitsPerSecond) duration = unitsPerSecond <= 0 ? 0 : Blend<T>.Default.Distance(start, end) / unitsPerSecond;
    }

    private protected override void Pose(float seconds)
    {
        var t = duration <= 0 ? 1 : seconds / duration;
        var share = curve?.Evaluate(t) ?? ease.At(t);
        if (shape != null) set(shape(start, end, share));
        // Mix may miss the end by a rounding error.
        else if (share == 1) set(end);
        else set(Blend<T>.Default.Mix(start, end, share));
    }
}

/// <summary>Interpolates values of a type.</summary>
internal sealed record Blend<T>(Func<T, T, float, T> Mix, Func<T, T, T> Add, Func<T, T, float> Distance)
{
    public static readonly Blend<T> Default = (Blend<T>)Blends.Of(typeof(T));
}

internal static class Blends
{
    public static object Of(Type kind) => kind switch
    {
        _ when kind == typeof(float) => new Blend<float>(Mathf.LerpUnclamped, (a, b) => a + b, (a, b) => MathF.Abs(a - b)),
        _ when kind == typeof(int) =>
            new Blend<int>((a, b, t) => Mathf.RoundToInt(a + (b - a) * t), (a, b) => a + b, (a, b) => Math.Abs(a - b)),
        _ when kind == typeof(Vector2) => new Blend<Vector2>(Vector2.LerpUnclamped, (a, b) => a + b, Vector2.Distance),
        _ when kind == typeof(Vector3) => new Blend<Vector3>(Vector3.LerpUnclamped, (a, b) => a + b, Vector3.Distance),
        _ when kind == typeof(Vector4) => new Blend<Vector4>(Vector4.LerpUnclamped, (a, b) => a + b, Vector4.Distance),
        _ when kind == typeof(Color) => new Blend<Color>(Color.LerpUnclamped, (a, b) => a + b, (a, b) => Vector4.Distance(a, b)),
        _ when kind == typeof(Quaternion) => new Blend<Quaternion>(Quaternion.SlerpUnclamped, (a, b) => a * b, Quaternion.Angle),
        _ => throw new NotSupportedException($"{kind.Name} has nothing between two values"),
    };
}
