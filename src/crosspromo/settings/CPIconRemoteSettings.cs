using Kelvo.Engine;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>
/// The remote settings that decide when an icon counts as visible. They are all 0 until <see cref="ParseAnalyticsKey"/> runs. After that, a
/// setting that is missing on the server has its usual value.
/// </summary>
public static class CPIconRemoteSettings
{
    private static Values? values;

    static CPIconRemoteSettings() => Statics.OnReset(() => values = null);

    public enum BoundsType { Collider = 0, Visual = 1 }

    public static float visibilityProportion => values?.Proportion ?? 0;

    /// <summary>An icon must be in view for this many seconds before it counts as visible.</summary>
    public static float visibilityMinTime => values?.MinTime ?? 0;
    public static BoundsType visibilityBoundsType => values?.Bounds ?? BoundsType.Collider;
    public static bool enableTestDrawBounds => values?.DrawsBounds ?? false;
    public static bool enableShowAnalytics => values?.SendsShowEvent ?? false;
    public static bool enableVisibilityAnalytics => visibilityProportion > 0;

    public static void ParseAnalyticsKey()
    {
        if (values != null) return;
        var pairs = CPRemoteSettings.ParseRemoteSettingsString(CPRemoteSettings.IconAnalyticsKey);
        var drawsBounds = false;
        var sendsShowEvent = true;
        if (Game.DebugBuild) CPRemoteSettings.TryParseBool(pairs.GetValueOrDefault("testDrawBounds"), ref drawsBounds);
        CPRemoteSettings.TryParseBool(pairs.GetValueOrDefault("showEvent"), ref sendsShowEvent);
        var percents = CPRemoteSettings.Integer(pairs.GetValueOrDefault("percents")) ?? 50;
        var minTime = CPRemoteSettings.Number(pairs.GetValueOrDefault("minTime")) ?? 1;
        if (!CPRemoteSettings.TryParseEnum(pairs.GetValueOrDefault("bounds"), out BoundsType bounds)) bounds = BoundsType.Visual;
        values = new(Math.Clamp(percents, 0, 100) / 100f, minTime, bounds, drawsBounds, sendsShowEvent);
    }

    private sealed record Values(float Proportion, float MinTime, BoundsType Bounds, bool DrawsBounds, bool SendsShowEvent);
}
