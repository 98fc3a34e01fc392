using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>How large things are on the screen.</summary>
public static class PlatformUtils
{
    private const float CmPerInch = 2.54f;

    /// <summary>The screen's density in a hand's measure.</summary>
    public static float PixelsPerCm => Screen.Dpi / CmPerInch;
    public static int ScreenResolutionX => GetScreenResolution().x;
    public static int ScreenResolutionY => GetScreenResolution().y;

    /// <summary>The largest that the screen offers, else the window's own.</summary>
    public static (int x, int y) GetScreenResolution()
    {
        var (x, y) = (0, 0);
        foreach (var r in Screen.Resolutions)
            if (r.Width > x && r.Height > y) (x, y) = (r.Width, r.Height);
        return x > 0 ? (x, y) : (Screen.Width, Screen.Height);
    }
}

/// <summary>The display's figures as a phone would tell them.</summary>
public static class DisplayMetricsAndroid
{
    private const float BaseDpi = 160;

    public static float Density => Screen.Dpi / BaseDpi;
    public static int DensityDPI => (int)Screen.Dpi;
    public static int HeightPixels => Screen.Height;
    public static int WidthPixels => Screen.Width;
    public static float ScaledDensity => Density;
    public static float XDPI => Screen.Dpi;
    public static float YDPI => Screen.Dpi;
}

/// <summary>What the app is called.</summary>
public static class BundleInfoBindings
{
    public static string bundleIdentifier => Device.App.Id;
    public static string bundleVersion => Device.App.Version;
    public static string bundleDisplayName => Device.App.Name;
    public static string bundleProductName => bundleDisplayName + " " + bundleVersion;
    public static string GetBundleIdentifier() => bundleIdentifier;
    public static string GetVersionInfo() => bundleVersion;
    public static string GetDisplayNameInfo() => bundleDisplayName;
}
