/*
 * Finds the C# files to check and remembers which texts have already passed. Find climbs from the
 * program's directory to the one with the solution and searches fixed folders below it. CleanFiles
 * reads the hashes of the previous run when it is created, gathers those of this run through Has
 * and Add, and replaces the stored list in Save.
 */
using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace Kelvo.Style;

internal static class SourceFiles
{
    /// <summary>
    /// Each of these must exist below the solution, since listing a missing directory throws.
    /// </summary>
    private static readonly string[] Folders = ["bench", "engine", "src", "tests", "tools"];

    public static string[] Find()
    {
        var root = new DirectoryInfo(AppContext.BaseDirectory);
        while (root.GetFiles("*.slnx").Length == 0) root = root.Parent ?? throw new DirectoryNotFoundException("No solution was found.");
        // Sorted, so that faults are printed in the same order on each run.
        return [.. Folders.SelectMany(folder => Below(Path.Combine(root.FullName, folder))).Order()];
    }

    /// <summary>
    /// Build output is skipped at every depth.
    /// </summary>
    private static IEnumerable<string> Below(string folder) =>
        Directory.GetDirectories(folder).Where(inner => Path.GetFileName(inner) is not ("bin" or "obj")).SelectMany(Below)
            .Concat(Directory.GetFiles(folder, "*.cs"));
}

/// <summary>Remembers the texts that have passed, so that a build checks only the files that changed.</summary>
internal sealed class CleanFiles
{
    private static readonly string Store = Path.Combine(AppContext.BaseDirectory, "clean-files.txt");

    // The rules live in these sources; the assembly's own id would change with every commit.
    private static readonly string RulesVersion = Hash(string.Concat(
        Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "../../.."), "*.cs*").Order().Select(File.ReadAllText)));

    /// <summary>
    /// Only read after construction, so parallel calls of Has can share it; new hashes go to the
    /// concurrent bag.
    /// </summary>
    private readonly HashSet<string> before = File.Exists(Store) ? [.. File.ReadLines(Store)] : [];
    private readonly ConcurrentBag<string> now = [];

    public bool Has(string text)
    {
        if (!before.Contains(Hash(RulesVersion + text))) return false;
        // Save writes only what this run has added, so a known text must be added again or it
        // would be forgotten. Hashes of texts that are gone drop out in the same way.
        Add(text);
        return true;
    }

    /// <summary>
    /// The version of the rules is part of the hash, so a change to the rules makes each file be
    /// checked again.
    /// </summary>
    public void Add(string text) => now.Add(Hash(RulesVersion + text));
    public void Save() => File.WriteAllLines(Store, now);

    private static string Hash(string text) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
}
