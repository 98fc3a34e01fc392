using System.Text.Json;
using System.Text.RegularExpressions;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote.Shell;

/// <summary>The shell's configuration file: its version, and the bundles with their hashes and check sums.</summary>
public sealed partial class BundleVersions
{
    /// <summary>
    /// Nearly all check sums are greater than this. A smaller number has probably lost some digits when it was copied, so it is refused.
    /// </summary>
    private const uint GreatestRefusedCrc = 100_000_000;

    public int VersionOfFile;

    public BundleVersion[]? VersionsInfo;

    /// <summary>True only if the file has no list at all. A list without entries does not count as empty here.</summary>
    public bool isEmpty => VersionsInfo == null;

    private BundleVersion[] Entries => VersionsInfo ?? [];

    /// <summary>
    /// Returns null if the text is no such file, or if a name in it could lead to another address. What else <see cref="ErrorCheck"/> finds
    /// is for the publisher: a small check sum, for example, is rare but sound.
    /// </summary>
    public static BundleVersions? Parse(string? text)
    {
        try
        {
            var file = RecordJson.Read<BundleVersions>(text);
            var isSafe = (file?.FirstFault(CheckBundleNames) ?? file?.FirstFault(CheckBundleSubpath)) == null;
            return isSafe ? file : null;
        }
        catch (JsonException) { return null; }
    }

    /// <summary>A record without a name is never found.</summary>
    public BundleVersion? Find(BundleVersion? record) => record is { Name: not "" } ? Entries.FirstOrDefault(record.Equals) : null;
    public bool Contain(BundleVersion record) => Entries.Contains(record);
    public bool Contain(BundleInfo record) =>
        Entries.Any(entry => entry.Name == record.Name && entry.Subpath == record.Subpath);

    /// <summary>
    /// Finds the bundle with the same name, and copies the values that the flags select. Without such a bundle, appends the record.
    /// </summary>
    public void AddOrUpdate(BundleVersion? record, bool rewriteSubpath, bool rewriteCRC, bool rewriteHash)
    {
        if (record == null) return;
        if (Entries.FirstOrDefault(entry => entry.Name == record.Name) is not { } present)
        {
            VersionsInfo = [.. Entries, record];
            return;
        }
        if (rewriteSubpath) present.Subpath = record.Subpath;
        if (rewriteCRC) present.CRC = record.CRC;
        if (rewriteHash) present.Hash = record.Hash;
    }

    /// <summary>Returns the first fault, or an empty text. Names become parts of addresses, so they are checked strictly.</summary>
    public string ErrorCheck()
    {
        if (Entries.Length == 0) return "Empty.";
        return FirstFault(CheckBundleNames) ?? FirstFault(CheckBundleSubpath) ?? CheckForNameAndPathCopys()
            ?? FirstFault(CheckHash) ?? CheckForHashCopy() ?? FirstFault(CheckCRC) ?? CheckForCRCCopy() ?? "";
    }

    // Two versions of a bundle may have the same name and path, so CheckForNameAndPathCopys compares all values of the entries.
    private string? CheckForNameAndPathCopys() => CopyFault(entry => entry, entry => $"Bundle {entry.Name} has copy!");
    private string? CheckForHashCopy() => CopyFault(entry => entry.Hash, entry => $"Hash '{entry.Hash}' has copy!");
    private string? CheckForCRCCopy() => CopyFault(entry => entry.CRC, entry => $"CRC '{entry.CRC}' has copy!");

    private static string? CheckBundleNames(BundleVersion entry)
    {
        if (entry.Name == "") return "Empty bundle name!";
        return NameForm().IsMatch(entry.Name) ? null : $"\"{entry.Name}\" Name must contain only letters, numbers and '_'";
    }

    private static string? CheckBundleSubpath(BundleVersion entry)
    {
        var path = entry.Subpath;
        if (path == "") return $"Empty bundle subpath! \"{entry.Name}\"";
        if (!SubpathForm().IsMatch(path)) return $"\"{path}\" Subpath must contain only letters, numbers and '_' '/' ";
        return path.StartsWith('/') || path.EndsWith('/') ? $"\"{path}\" Subpath must not contain '/' at start or end." : null;
    }

    private static string? CheckHash(BundleVersion entry)
    {
        if (entry.Hash == "") return "Empty hash field!";
        if (entry.Hash.Length != 32) return $"Hash \"{entry.Hash}\" length must be 32 symbols!";
        return HashForm().IsMatch(entry.Hash) ? null : $"Hash \"{entry.Hash}\" must contain only a-z and 0-9!";
    }

    private static string? CheckCRC(BundleVersion entry)
    {
        if (entry.CRC == 0) return "Empty CRC field!";
        return entry.CRC <= GreatestRefusedCrc ? $"CRC '{entry.CRC}' is not correct!" : null;
    }

    private string? FirstFault(Func<BundleVersion, string?> check) =>
        Entries.Select(check).FirstOrDefault(error => error != null);

    private string? CopyFault<TKey>(Func<BundleVersion, TKey> key, Func<BundleVersion, string> error) =>
        Entries.GroupBy(key).FirstOrDefault(group => group.Count() > 1) is { } copies ? error(copies.First()) : null;

    [GeneratedRegex(@"^[a-zA-Z0-9_]+\z")]
    private static partial Regex NameForm();

    [GeneratedRegex(@"^[a-zA-Z0-9_/]+\z")]
    private static partial Regex SubpathForm();

    [GeneratedRegex(@"^[a-z0-9]+\z")]
    private static partial Regex HashForm();
}
