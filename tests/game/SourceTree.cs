using System.Runtime.CompilerServices;

namespace JollyDish.Tests;

/// <summary>The files of the repository, for tests that read them.</summary>
internal static class SourceTree
{
    public static string Folder(string name) => Path.GetFullPath(Path.Combine(Here(), "../../..", name));

    /// <summary>Whether the compiler has made the file.</summary>
    public static bool IsBuilt(string file)
    {
        var path = file.Replace('\\', '/');
        return path.Contains("/bin/") || path.Contains("/obj/");
    }

    private static string Here([CallerFilePath] string here = "") => here;
}
