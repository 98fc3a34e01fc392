using System.Numerics;
using System.Runtime.Intrinsics;
using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// The running sum of one type of element. The sums are structs, because then the compiler makes a separate, faster loop for each sum.
/// <see cref="Accumulator{T}"/> wraps them in a common class.
/// </summary>
public interface ISum<T>
{
    void Add(T value, float weight);
    void Add(T value);
    void Sub(T value);
    T Get();
    T Get(float scale);
}

/// <summary>Sums integers of up to 16 bits as a float. Get rounds to the nearest value that the type can hold.</summary>
public struct SmallIntegerSum<T> : ISum<T> where T : IBinaryInteger<T>
{
    private float acc;

    public void Add(T value, float weight) => acc += float.CreateTruncating(value) * weight;
    public void Add(T value) => acc += float.CreateTruncating(value);
    public void Sub(T value) => acc -= float.CreateTruncating(value);
    public readonly T Get() => T.CreateSaturating(MathF.Floor(acc + 0.5f));
    public readonly T Get(float scale) => T.CreateSaturating(MathF.Floor(acc * scale + 0.5f));
}

/// <summary>
/// Sums integers of 32 and 64 bits as a double. A value with a weight becomes a float first and can lose its last digits. Old results were
/// calculated like that.
/// </summary>
public struct LargeIntegerSum<T> : ISum<T> where T : IBinaryInteger<T>
{
    private double acc;

    public void Add(T value, float weight) => acc += float.CreateTruncating(value) * weight;
    public void Add(T value) => acc += double.CreateTruncating(value);
    public void Sub(T value) => acc -= double.CreateTruncating(value);
    public readonly T Get() => T.CreateSaturating(Math.Floor(acc + 0.5));
    public readonly T Get(float scale) => T.CreateSaturating(Math.Floor(acc * scale + 0.5));
}

public struct FloatingSum<T> : ISum<T> where T : IFloatingPoint<T>
{
    private T acc;

    public void Add(T value, float weight) => acc += value * T.CreateTruncating(weight);
    public void Add(T value) => acc += value;
    public void Sub(T value) => acc -= value;
    public readonly T Get() => acc;
    public readonly T Get(float scale) => acc * T.CreateTruncating(scale);
}

/// <summary>
/// Sums the weights of the true values. When the scale is 1 / the total weight, Get returns true if at least half of the weight belongs to
/// true values.
/// </summary>
public struct BoolSum : ISum<bool>
{
    private float acc;

    public void Add(bool value, float weight) => acc += value ? weight : 0;
    public void Add(bool value) => acc += value ? 1 : 0;
    public void Sub(bool value) => acc -= value ? 1 : 0;
    public readonly bool Get() => acc >= 0.5f;
    public readonly bool Get(float scale) => acc * scale >= 0.5f;
}

/// <summary>Sums colours and vectors part by part.</summary>
public struct LaneSum<T, TLanes> : ISum<T> where TLanes : ILanes<T>
{
    private Vector128<float> acc;

    public void Add(T value, float weight) => acc += TLanes.Read(value) * weight;
    public void Add(T value) => acc += TLanes.Read(value);
    public void Sub(T value) => acc -= TLanes.Read(value);
    public readonly T Get() => TLanes.Write(acc);
    public readonly T Get(float scale) => TLanes.Write(acc * scale);
}

/// <summary>Sums 8-bit colours as integers. This is faster than a sum of floats, but the weights must be whole numbers.</summary>
public struct WholeColorSum : ISum<Color32>
{
    private Vector128<int> acc;

    public void Add(Color32 value, float weight) => acc += ByteLanes.Widen(value) * (int)weight;
    public void Add(Color32 value) => acc += ByteLanes.Widen(value);
    public void Sub(Color32 value) => acc -= ByteLanes.Widen(value);
    public readonly Color32 Get() => Get(1);
    public readonly Color32 Get(float scale) => ByteLanes.Write(Vector128.ConvertToSingle(acc) * scale);
}
