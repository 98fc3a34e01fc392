using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.DevTools;

/// <summary>A package that the build is made of.</summary>
public sealed class PackageVersion(string name, string version)
{
    public const string PackageNamePrefixForEngineCategory = "com.engine", CategoryNameForEnginePackage = "Engine";
    public const string PackageNamePrefixFor3rdPartyCategory = "Kelvo.3rdParty", CategoryNameFor3rdPartyPackage = "3rdParty";
    public const string PackageNamePrefixForLegacyCategory = "Kelvo.Legacy", CategoryNameForLegacyPackage = "Legacy";
    public const string PackageNamePrefixForToolKitCategory = "Kelvo.ToolKit", CategoryNameForToolKitPackage = "ToolKit";
    public const string CategoryNameForOtherPackage = "Other";

    private static readonly ILog log = LogFactory.CreateFor<PackageVersion>();

    public string Name { get; } = name;
    public string Version { get; set; } = version;

    public string Category
    {
        get
        {
            if (Begins(PackageNamePrefixForEngineCategory)) return CategoryNameForEnginePackage;
            if (Begins(PackageNamePrefixFor3rdPartyCategory)) return CategoryNameFor3rdPartyPackage;
            if (Begins(PackageNamePrefixForToolKitCategory)) return CategoryNameForToolKitPackage;
            return Begins(PackageNamePrefixForLegacyCategory) ? CategoryNameForLegacyPackage : CategoryNameForOtherPackage;
        }
    }

    /// <summary>
    /// Returns true if every package that is in both lists has the same version in both. When the versions of a package differ, they are
    /// logged, and the package in <paramref name="fromConfig"/> gets the version from <paramref name="fromModules"/>.
    /// </summary>
    public static bool CheckModulesDiff(IReadOnlyList<PackageVersion> fromConfig, IEnumerable<PackageVersion> fromModules)
    {
        var configured = fromConfig.ToDictionary(package => package.Name, package => package.Version);
        var agree = true;
        foreach (var module in fromModules)
        {
            if (!configured.TryGetValue(module.Name, out var version) || Standard(version) == Standard(module.Version)) continue;
            log.Error(
                $"Module '{module.Name}' has different versions in dependencies.config {version} and modules directory {module.Version}");
            fromConfig.First(package => package.Name == module.Name).Version = module.Version;
            agree = false;
        }
        return agree;
    }

    public override string ToString() => $"{Name} : {Version}";

    public string ToString(bool newLine) => this + (newLine ? Environment.NewLine : "");

    private bool Begins(string prefix) => Name.StartsWith(prefix, StringComparison.Ordinal);

    /// <summary>
    /// Returns the part of a version that is compared: its first four numbers. A version with a build label, as in "1.2.3+build", has only
    /// three numbers before the label.
    /// </summary>
    private static string Standard(string version)
    {
        var hasBuildLabel = version.Contains('+');
        var compared = hasBuildLabel ? 3 : 4;
        return string.Join('.', version.Split('.', '+').Take(compared));
    }
}
