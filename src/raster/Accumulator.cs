namespace Kelvo.Legacy.ToolKit;

/// <summary>A running sum of elements, with or without weights. Get returns the sum as an element.</summary>
public abstract class Accumulator<T>
{
    private static readonly Func<object>? constructor = Accumulators.ConstructorFor(typeof(T));

    /// <summary>Gives null when there is no accumulator for the element type.</summary>
    public static Accumulator<T>? Create() => (Accumulator<T>?)constructor?.Invoke();

    public abstract void Reset();
    public abstract void Add(T value, float weight);
    public abstract void Add(T value);
    public abstract void Sub(T value);
    public abstract T Get();

    /// <summary>Returns the sum times the scale. With the scale 1 / n, this is the average of n elements.</summary>
    public abstract T Get(float scale);
}
