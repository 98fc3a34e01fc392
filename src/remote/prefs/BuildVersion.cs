using System.Globalization;
using System.Text.RegularExpressions;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote;

/// <summary>Reads version texts of builds, and turns versions into the numbers that stores and asset folders use.</summary>
public static class BuildVersion
{
    private const int FallbackAssetCode = 1000;
    private static readonly Version First = new(1, 0, 0, 1);

    /// <summary>
    /// The result has four parts. The first and the last part are raised to 1 if they are 0 or missing, so "0.5.3" gives 1.5.3.1. Then a
    /// part that has too many digits for <see cref="AppCode"/> becomes 0 and adds 1 to the previous part, so "1.2.3.1000" gives 1.2.4.0.
    /// </summary>
    public static Version Parse(string text)
    {
        if (!Regex.IsMatch(text, AppSettings.bundleVersionPattern)) return First;
        if (!Version.TryParse(text, out var version))
        {
            // The text of this message comes from older builds.
            EngineConsole.Log("VnCommonUtils: GetAppVersion: version parsing error!");
            return First;
        }
        var major = Math.Max(version.Major, 1);
        var minor = version.Minor;
        var build = Math.Max(version.Build, 0);
        var revision = Math.Max(version.Revision, 1);
        if (revision >= 1000)
        {
            build += 1;
            revision = 0;
        }
        if (build >= 100)
        {
            minor += 1;
            build = 0;
        }
        if (minor >= 10)
        {
            major += 1;
            minor = 0;
        }
        return new Version(major, minor, build, revision);
    }

    /// <summary>For example, version 1.2.34.567 gives 1234567.</summary>
    public static int AppCode(Version version) =>
        version.Major * 1_000_000 + version.Minor * 100_000 + version.Build * 1_000 + version.Revision;

    /// <summary>For example, version 1.2.34.567 gives 1234. The last part does not count.</summary>
    public static int AssetCode(Version version) => version.Major * 1_000 + version.Minor * 100 + version.Build;

    /// <summary>
    /// Uses the first three parts of a text with three or four parts. As in <see cref="Parse"/>, a part with too many digits becomes 0 and
    /// adds 1 to the previous part. Any other text gives 1000.
    /// </summary>
    public static int AssetCode(string text)
    {
        var parts = text.Split('.');
        if (parts.Length is not (3 or 4)) return FallbackAssetCode;
        if (!TryPart(parts[0], out var major) || !TryPart(parts[1], out var minor) || !TryPart(parts[2], out var build))
            return FallbackAssetCode;
        if (build >= 100)
        {
            minor += 1;
            build = 0;
        }
        if (minor >= 10)
        {
            major += 1;
            minor = 0;
        }
        return major * 1_000 + minor * 100 + build;
    }

    private static bool TryPart(string text, out int part)
    {
        if (!int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out part)) return false;
        // This number has no positive counterpart.
        if (part == int.MinValue) return false;
        // As in older builds, "-2" counts as 2.
        part = Math.Abs(part);
        return true;
    }
}
