using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>Reads and writes the text on the system's clipboard. The mode has no effect.</summary>
public static class Clipboard
{
    public static string Get(int mode = 0) => Device.Clipboard;

    public static void Set(string? data, bool even_empty = true, int mode = 0)
    {
        if (even_empty || !data.IsNullOrEmpty()) Device.Clipboard = data ?? "";
    }
}
