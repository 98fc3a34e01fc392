using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// Converts an element to four floats and back, so that one loop serves all colours and vectors and computes their parts at the same time.
/// </summary>
public interface ILanes<T>
{
    static abstract Vector128<float> Read(T value);
    static abstract T Write(Vector128<float> lanes);
}

/// <summary>Converts 16 bytes at a time to integers and back.</summary>
internal static class WideBytes
{
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Vector512<int> Widen(Vector128<byte> bytes)
    {
        // Only the lowest 16 bytes are defined here. The other bytes drop out, because each step keeps only the lower half.
        var padded = bytes.ToVector256Unsafe().ToVector512Unsafe();
        var words = Vector512.WidenLower(padded);
        return Vector512.WidenLower(words).AsInt32();
    }

    /// <summary>Gives the sums as bytes, scaled and rounded.</summary>
    public static Vector128<byte> Average(Vector512<int> sums, float scale)
    {
        var numbers = Vector512.ConvertToInt32Native(Vector512.ConvertToSingle(sums) * scale + Vector512.Create(0.5f));
        var words = Vector256.Narrow(numbers.GetLower(), numbers.GetUpper());
        return Vector128.Narrow(words.GetLower(), words.GetUpper()).AsByte();
    }
}

public readonly struct ColorLanes : ILanes<Color>
{
    public static Vector128<float> Read(Color value) => Unsafe.BitCast<Color, Vector128<float>>(value);
    public static Color Write(Vector128<float> lanes) => Unsafe.BitCast<Vector128<float>, Color>(lanes);
}

/// <summary>The floats go from 0 to 255. Write rounds them to the nearest byte.</summary>
public readonly struct ByteLanes : ILanes<Color32>
{
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Vector128<float> Read(Color32 value) => Vector128.ConvertToSingle(Widen(value));

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Vector128<int> Widen(Color32 value)
    {
        var bytes = Vector128.CreateScalarUnsafe(Unsafe.BitCast<Color32, uint>(value)).AsByte();
        return Vector128.WidenLower(Vector128.WidenLower(bytes)).AsInt32();
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Color32 Write(Vector128<float> lanes) => Truncate(lanes + Vector128.Create(0.5f));

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Color32 Truncate(Vector128<float> lanes)
    {
        var clamped = Vector128.MinNative(Vector128.MaxNative(lanes, Vector128<float>.Zero), Vector128.Create(255f));
        var bytes = Vector128.ConvertToInt32Native(clamped).AsByte();
        var lowestOfEach = Vector128.Create((byte)0, 4, 8, 12, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0);
        return Unsafe.BitCast<uint, Color32>(Vector128.Shuffle(bytes, lowestOfEach).AsUInt32().ToScalar());
    }
}

/// <summary>
/// Write truncates fractions. It adds a little first, because a rounding error may have put a sum just below a whole number.
/// </summary>
public readonly struct CutOffByteLanes : ILanes<Color32>
{
    public static Vector128<float> Read(Color32 value) => ByteLanes.Read(value);
    public static Color32 Write(Vector128<float> lanes) => ByteLanes.Truncate(lanes + Vector128.Create(0.001f));
}

public readonly struct Vector2Lanes : ILanes<Vector2>
{
    public static Vector128<float> Read(Vector2 v) => Vector128.Create(v.x, v.y, 0, 0);
    public static Vector2 Write(Vector128<float> lanes) => new(lanes[0], lanes[1]);
}

public readonly struct Vector3Lanes : ILanes<Vector3>
{
    public static Vector128<float> Read(Vector3 v) => Vector128.Create(v.x, v.y, v.z, 0);
    public static Vector3 Write(Vector128<float> lanes) => new(lanes[0], lanes[1], lanes[2]);
}

public readonly struct Vector4Lanes : ILanes<Vector4>
{
    public static Vector128<float> Read(Vector4 v) => Vector128.Create(v.x, v.y, v.z, v.w);
    public static Vector4 Write(Vector128<float> lanes) => new(lanes[0], lanes[1], lanes[2], lanes[3]);
}
