using System.Runtime.InteropServices;

namespace Kelvo.Engine;

/// <summary>Lets the game write to the terminal that started it, since Windows gives a program with windows no console.</summary>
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
