namespace Kelvo.Legacy.ToolKit;

public static class BitMask
{
    /// <summary>
    /// The last element becomes the lowest bit. The 65th element from the end is combined with the lowest bit again, and so on.
    /// </summary>
    public static ulong Make(ulong[] bits)
    {
        var mask = 0UL;
        for (var k = 0; k < bits.Length; k++) mask |= bits[^(k + 1)] << k;
        return mask;
    }
}
