/*
 * Adds up elements and runs box filters, with the arithmetic left to a struct that is chosen for
 * each element type. Accumulator.Create finds the class for its T through the table at the end,
 * and SumAccumulator passes its calls on to the sum. The classes for byte and Color32 replace
 * filter passes with faster ones. The filters keep sums of their own, so they neither read nor
 * change the running sum.
 */
using System.Runtime.InteropServices;
using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>An accumulator that keeps its sum in a <typeparamref name="TSum"/>, and box filters that use the same kind of sum.</summary>
public abstract class SumAccumulator<T, TSum> : Accumulator<T>, IBoxFilter<T> where TSum : struct, ISum<T>
{
    /// <summary>
    /// Must not be readonly: Add and Sub would then change a copy of the struct, and the sum would
    /// stay at its default.
    /// </summary>
    private TSum sum;

    public override void Reset() => sum = default;
    public override void Add(T value, float weight) => sum.Add(value, weight);
    public override void Add(T value) => sum.Add(value);
    public override void Sub(T value) => sum.Sub(value);
    public override T Get() => sum.Get();
    public override T Get(float scale) => sum.Get(scale);

    public virtual void Rows(ReadOnlySpan<T> source, Span<T> dest, int w, int h, int r) =>
        BoxFilter.Rows<T, TSum>(source, dest, w, h, r);

    public virtual void Columns(ReadOnlySpan<T> source, Span<T> dest, int w, int h, int r) =>
        BoxFilter.Columns<T, TSum>(source, dest, w, h, r);
}

public sealed class BoolAccumulator : SumAccumulator<bool, BoolSum>;
public sealed class ByteAccumulator : SumAccumulator<byte, SmallIntegerSum<byte>>
{
    // Bytes have a faster method for columns, which filters 16 columns at a time.
    public override void Columns(ReadOnlySpan<byte> source, Span<byte> dest, int w, int h, int r) =>
        BoxFilter.ByteColumns(source, dest, w, h, r);
}

public sealed class SByteAccumulator : SumAccumulator<sbyte, SmallIntegerSum<sbyte>>;
public sealed class ShortAccumulator : SumAccumulator<short, SmallIntegerSum<short>>;
public sealed class UShortAccumulator : SumAccumulator<ushort, SmallIntegerSum<ushort>>;
public sealed class IntAccumulator : SumAccumulator<int, LargeIntegerSum<int>>;
public sealed class UIntAccumulator : SumAccumulator<uint, LargeIntegerSum<uint>>;
public sealed class LongAccumulator : SumAccumulator<long, LargeIntegerSum<long>>;
public sealed class ULongAccumulator : SumAccumulator<ulong, LargeIntegerSum<ulong>>;
public sealed class FloatAccumulator : SumAccumulator<float, FloatingSum<float>>;
public sealed class DoubleAccumulator : SumAccumulator<double, FloatingSum<double>>;
public sealed class ColorAccumulator : SumAccumulator<Color, LaneSum<Color, ColorLanes>>;
public sealed class Color32Accumulator : SumAccumulator<Color32, LaneSum<Color32, ByteLanes>>
{
    // A box filter needs only whole weights, so the faster sum of whole numbers is enough.
    public override void Rows(ReadOnlySpan<Color32> source, Span<Color32> dest, int w, int h, int r) =>
        BoxFilter.Rows<Color32, WholeColorSum>(source, dest, w, h, r);

    /// <summary>
    /// Each part of a pixel is a column of its own, so the width grows fourfold while the height
    /// stays. Ten pixels give 40 columns: two groups of 16 and 8 single ones.
    /// </summary>
    public override void Columns(ReadOnlySpan<Color32> source, Span<Color32> dest, int w, int h, int r) =>
        BoxFilter.ByteColumns(MemoryMarshal.AsBytes(source), MemoryMarshal.AsBytes(dest), w * 4, h, r);
}

public sealed class Vector2Accumulator : SumAccumulator<Vector2, LaneSum<Vector2, Vector2Lanes>>;
public sealed class Vector3Accumulator : SumAccumulator<Vector3, LaneSum<Vector3, Vector3Lanes>>;
public sealed class Vector4Accumulator : SumAccumulator<Vector4, LaneSum<Vector4, Vector4Lanes>>;

internal static class Accumulators
{
    /// <summary>
    /// Each entry must create an Accumulator of its key's type. The compiler can't check this, as
    /// the functions return object, and a wrong pair would throw at the cast in Create. Each call
    /// creates a new object, so callers of Create don't share a sum.
    /// </summary>
    private static readonly Dictionary<Type, Func<object>> Constructors = new()
    {
        [typeof(bool)] = () => new BoolAccumulator(),
        [typeof(byte)] = () => new ByteAccumulator(),
        [typeof(sbyte)] = () => new SByteAccumulator(),
        [typeof(short)] = () => new ShortAccumulator(),
        [typeof(ushort)] = () => new UShortAccumulator(),
        [typeof(int)] = () => new IntAccumulator(),
        [typeof(uint)] = () => new UIntAccumulator(),
        [typeof(long)] = () => new LongAccumulator(),
        [typeof(ulong)] = () => new ULongAccumulator(),
        [typeof(float)] = () => new FloatAccumulator(),
        [typeof(double)] = () => new DoubleAccumulator(),
        [typeof(Color)] = () => new ColorAccumulator(),
        [typeof(Color32)] = () => new Color32Accumulator(),
        [typeof(Vector2)] = () => new Vector2Accumulator(),
        [typeof(Vector3)] = () => new Vector3Accumulator(),
        [typeof(Vector4)] = () => new Vector4Accumulator(),
    };

    /// <summary>
    /// Gives null for a type that is not in the table, and Create then returns null too.
    /// Accumulator keeps the answer in a static field for each T, so the lookup is not repeated.
    /// </summary>
    public static Func<object>? ConstructorFor(Type element) => Constructors.GetValueOrDefault(element);
}
