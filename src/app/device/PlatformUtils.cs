using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>How large things are on the screen.</summary>
public static class PlatformUtils
{
    private const float CmPerInch = 2.54f;

    /// <summary>The screen's density in pixels per centimetre.</summary>
    public static float PixelsPerCm => Screen.Dpi / CmPerInch;
    public static int ScreenResolutionX => GetScreenResolution().x;
    public static int ScreenResolutionY => GetScreenResolution().y;

    /// <summary>The largest that the screen offers, else the window's own.</summary>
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
