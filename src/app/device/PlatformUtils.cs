using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>The density and the resolution of the screen.</summary>
public static class PlatformUtils
{
    private const float CmPerInch = 2.54f;

    /// <summary>The screen's density in pixels per centimetre.</summary>
    public static float PixelsPerCm => Screen.Dpi / CmPerInch;
    public static int ScreenResolutionX => GetScreenResolution().x;
    public static int ScreenResolutionY => GetScreenResolution().y;

    /// <summary>
    /// Returns the largest resolution that the screen offers. As in older builds, a resolution is larger only if it is both wider and
    /// higher, so 1920 x 1200 is not larger than 1920 x 1080. When the screen offers no resolutions, returns the size of the window.
    /// </summary>
    public static (int x, int y) GetScreenResolution()
    {
        var x = 0;
        var y = 0;
        foreach (var r in Screen.Resolutions)
            if (r.Width > x && r.Height > y)
            {
                x = r.Width;
                y = r.Height;
            }
        return x > 0 ? (x, y) : (Screen.Width, Screen.Height);
    }
}
