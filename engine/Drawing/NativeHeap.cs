using System.Runtime.InteropServices;

namespace Kelvo.Engine;

/// <summary>Sets up the memory of the C library, in which decoded pictures and textures of the graphics driver lie.</summary>
internal static partial class NativeHeap
{
    /// <summary>
    /// The C library's number for the option that sets the size of a large block. The library asks the system for each large block
    /// separately.
    /// </summary>
    private const int MmapThreshold = -3;
    private const int LargeBlock = 128 * 1024;

    /// <summary>
    /// From now on the memory of a freed picture goes back to the system at once. The C library does this only for blocks above a certain
    /// size. Without this call, the library raises that size whenever a larger picture is freed, and then keeps the memory of all smaller
    /// pictures.
    /// </summary>
    public static void GiveBackLargeBlocks() => OnLinux(static () => SetOption(MmapThreshold, LargeBlock));

    /// <summary>Gives the free memory between small blocks back to the system.</summary>
    public static void Trim() => OnLinux(static () => TrimTo(spare: 0));

    private static void OnLinux(Func<int> call)
    {
        if (!OperatingSystem.IsLinux()) return;
        // Not every C library has these calls.
        try { call(); }
        catch (Exception e) when (e is EntryPointNotFoundException or DllNotFoundException) { }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int TrimTo(nuint spare);
}
