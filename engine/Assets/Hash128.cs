using System.Globalization;

namespace Kelvo.Engine;

/// <summary>The version of a downloaded file. Written as text, it has 32 hexadecimal digits.</summary>
public readonly record struct Hash128(uint A, uint B, uint C, uint D)
{
    /// <summary>A text other than 32 hexadecimal digits gives a hash of zeros.</summary>
    public static Hash128 Parse(string? text) =>
        text is { Length: 32 } && UInt128.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var all)
            ? new((uint)(all >> 96), (uint)(all >> 64), (uint)(all >> 32), (uint)all)
            : default;

    public bool IsValid => this != default;
    public override string ToString() => $"{A:x8}{B:x8}{C:x8}{D:x8}";
}
