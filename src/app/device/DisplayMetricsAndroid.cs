/*
 * Computes phone-style figures from the engine's screen at each read, storing nothing, so the
 * density values all follow one dpi.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>The display's figures as a phone would tell them.</summary>
public static class DisplayMetricsAndroid
{
    private const float BaseDpi = 160;

    /// <summary>
    /// A ratio to the base, so 240 dpi gives 1.5.
    /// </summary>
    public static float Density => Screen.Dpi / BaseDpi;
    /// <summary>
    /// The cast drops any fraction, so 159.9 gives 159.
    /// </summary>
    public static int DensityDPI => (int)Screen.Dpi;
    public static int HeightPixels => Screen.Height;
    public static int WidthPixels => Screen.Width;
    public static float ScaledDensity => Density;
    public static float XDPI => Screen.Dpi;
    public static float YDPI => Screen.Dpi;
}
