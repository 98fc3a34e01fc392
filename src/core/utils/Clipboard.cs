using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>The text that the system's clipboard holds; all modes mean the same one.</summary>
public static class Clipboard
{
    public static string Get(int mode = 0) => Device.Clipboard;

    public static void Set(string? data, bool even_empty = true, int mode = 0)
    {
        if (even_empty || !data.IsNullOrEmpty()) Device.Clipboard = data ?? "";
    }
}
