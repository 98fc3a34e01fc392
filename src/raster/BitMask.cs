namespace Kelvo.Legacy.ToolKit;

public static class BitMask
{
    /// <summary>Reads bits as they are written, the highest first. Beyond 64 they begin again at the lowest.</summary>
    public static ulong Make(ulong[] bits)
    {
        var mask = 0UL;
        for (var k = 0; k < bits.Length; k++) mask |= bits[^(k + 1)] << k;
        return mask;
    }
}
