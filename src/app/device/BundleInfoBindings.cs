/*
 * Reads Device.App anew on each call and keeps no copy; the Get methods return the same values as
 * the matching properties.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>The app's id, version and name.</summary>
public static class BundleInfoBindings
{
    public static string bundleIdentifier => Device.App.Id;
    public static string bundleVersion => Device.App.Version;
    public static string bundleDisplayName => Device.App.Title;
    /// <summary>
    /// Joined with one space, so the title "Dishes" and version "1.2" give "Dishes 1.2".
    /// </summary>
    public static string bundleProductName => bundleDisplayName + " " + bundleVersion;
    public static string GetBundleIdentifier() => bundleIdentifier;
    public static string GetVersionInfo() => bundleVersion;
    public static string GetDisplayNameInfo() => bundleDisplayName;
}
