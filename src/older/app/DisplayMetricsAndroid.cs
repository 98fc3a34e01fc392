/*
 * Copies the screen's size and density into static properties. The static constructor hands Read
 * to Statics.Begin, and each run of Read overwrites values set from elsewhere.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>The display's size and density, named as on a phone.</summary>
public static class DisplayMetricsAndroid
{
    private const float BaseDpi = 160;

    static DisplayMetricsAndroid() => Statics.Begin(Read);

    public static float Density { get; set; }
    public static int DensityDPI { get; set; }
    public static int HeightPixels { get; set; }
    public static int WidthPixels { get; set; }
    public static float ScaledDensity { get; set; }
    public static float XDPI { get; set; }
    public static float YDPI { get; set; }

    private static void Read()
    {
        // A screen of 240 dpi gives 240 / 160 = 1.5.
        Density = Screen.Dpi / BaseDpi;
        // The cast drops the fraction, so 159.8 becomes 159.
        DensityDPI = (int)Screen.Dpi;
        HeightPixels = Screen.Height;
        WidthPixels = Screen.Width;
        ScaledDensity = Density;
        XDPI = Screen.Dpi;
        YDPI = Screen.Dpi;
    }
}
