using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.DevTools;

/// <summary>A list of packages that is stored as JSON. If a file cannot be read, the reason is logged and the list is empty.</summary>
public sealed class PackagesVersionsFile
{
    private static readonly ILog log = LogFactory.CreateFor<PackagesVersionsFile>();

    public PackagesVersionsFile() { }

    public PackagesVersionsFile(IEnumerable<PackageVersion>? packages) => PackageVersions = [.. packages ?? []];

    /// <summary>Reads the list from the resource with this path or, if there is none, from the file with this path.</summary>
    public PackagesVersionsFile(string? path)
    {
        try { PackageVersions = Read(path)?.PackageVersions ?? []; }
        catch (Exception e) { log.Error(e.Message); }
    }

    public PackageVersion[] PackageVersions { get; set; } = [];

    private static PackagesVersionsFile? Read(string? path)
    {
        if (string.IsNullOrEmpty(path)) return Refuse("Path is empty or null");
        var text = Assets.Load<TextAsset>(path)?.Text;
        if (text == null && File.Exists(path)) text = File.ReadAllText(path);
        if (text == null) return Refuse($"Can not find file at path: {path}");
        if (text == "") return Refuse($"Can not read file (or it is empty) at path: {path}");
        return JsonMapper.Read<PackagesVersionsFile>(text) ?? Refuse($"Can not deserialize file at path: {path}");
    }

    private static PackagesVersionsFile? Refuse(string why)
    {
        // The message begins with a space on purpose.
        log.Error($" loading error! {why}");
        return null;
    }
}

/// <summary>The versions of our own modules and of the libraries. Both lists come with the build.</summary>
public static class VersionCollector
{
    public const string PackagesVersionsFilePathInResources = "Packages/PackagesVersions";
    public const string DependencyVersionsFilePathInResources = "Packages/DependencyVersions";

    public static PackageVersion[] PackagesVersions => new PackagesVersionsFile(PackagesVersionsFilePathInResources).PackageVersions;

    /// <summary>This list is much longer than the other, so it is kept after the first reading.</summary>
    public static PackageVersion[] DependencyVersions =>
        field ??= new PackagesVersionsFile(DependencyVersionsFilePathInResources).PackageVersions;
}
