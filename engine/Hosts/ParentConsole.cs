using System.Runtime.InteropServices;

namespace Kelvo.Engine;

/// <summary>On Windows, a program with a window has no console. This class lets the game write to the terminal that started it.</summary>
internal static partial class ParentConsole
{
    private const int ParentProcess = -1;

    /// <summary>Call it before anything is written. Nothing happens when no terminal started the program.</summary>
    public static void Attach()
    {
        if (OperatingSystem.IsWindows()) AttachConsole(ParentProcess);
    }

    [LibraryImport("kernel32")]
    private static partial int AttachConsole(int process);
}
