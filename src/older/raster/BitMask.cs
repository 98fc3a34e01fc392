namespace Kelvo.Legacy.ToolKit;

public static class BitMask
{
    /// <summary>The last element becomes the lowest bit. With more than 64 elements, several elements share a bit.</summary>
    public static ulong Make(ulong[] bits)
    {
        var mask = 0UL;
        for (var k = 0; k < bits.Length; k++) mask |= bits[^(k + 1)] << (k % 64);
        return mask;
    }
}
