using System.Runtime.InteropServices;

namespace Kelvo.Engine;

/// <summary>The C library's allocator, where pictures and the driver's textures lie.</summary>
internal static partial class NativeHeap
{
    private const int MmapThreshold = -3, LargeBlock = 128 * 1024;

    /// <summary>Makes Linux take back the memory of each freed picture. Otherwise the process would only ever grow.</summary>
    public static void GiveBackLargeBlocks() => OnLinux(static () => SetOption(MmapThreshold, LargeBlock));

    /// <summary>Gives the free pages between small blocks back to the system.</summary>
    public static void Trim() => OnLinux(static () => TrimTo(0));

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
