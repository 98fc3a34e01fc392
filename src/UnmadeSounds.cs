using Kelvo.Engine;

namespace Kelvo.ToolKit;

/// <summary>Finds sounds that are written in a text of tools/sounds, but whose files have not been made yet.</summary>
internal static class UnmadeSounds
{
    /// <summary>What to do about a missing sound that is written. Returns null when it is written nowhere.</summary>
    public static string? Fault(string path) =>
        Texts.SelectMany(File.ReadLines).Any(line => line.Split(' ')[0].Equals(path, StringComparison.OrdinalIgnoreCase))
            ? $"\"{path}\" is written, but not made yet: run tools/sounds"
            : null;

    private static IEnumerable<string> Texts =>
    [
        .. Directory.EnumerateFiles(Assets.Folder, "sounds.txt", SearchOption.AllDirectories),
        .. Directory.EnumerateFiles(Assets.Folder, "voice.*.txt"),
    ];
}
