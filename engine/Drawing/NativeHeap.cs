using System.Runtime.InteropServices;

namespace Kelvo.Engine;

/// <summary>The C library's allocator, where pictures and the driver's textures lie.</summary>
internal static partial class NativeHeap
{
    private const int MmapThreshold = -3, LargeBlock = 128 * 1024;

    /// <summary>Left to itself, the allocator of Linux keeps freed pictures in its heaps, and the process only ever grows.</summary>
    public static void GiveBackLargeBlocks()
    {
        if (!OperatingSystem.IsLinux()) return;
        try { SetOption(MmapThreshold, LargeBlock); }
        catch (Exception e) when (e is EntryPointNotFoundException or DllNotFoundException) { }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
