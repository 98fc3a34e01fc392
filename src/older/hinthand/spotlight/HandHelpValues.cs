using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>The hint that <see cref="QY_TotalHelpHand"/> described last, for the hands that work with the spotlight.</summary>
public static class HandHelpValues
{
    static HandHelpValues() => Statics.OnReset(() =>
    {
        OriginalGO = null;
        OriginalPos = default;
        TargetGO = null;
        TargetPos = null;
        fadeControl = null;
    });

    public static SceneObject? OriginalGO { get; set; }
    public static Vector3 OriginalPos { get; set; }
    public static SceneObject? TargetGO { get; set; }

    /// <summary>The graph's own array and not a copy. When the graph changes a point, the hands see the new point.</summary>
    public static ArrayVar? TargetPos { get; set; }
    public static MaskCreator? fadeControl { get; set; }

    /// <summary>The scene's spotlight, if it has one.</summary>
    public static MaskCreator? FindSpotlight()
    {
        if (!fadeControl) fadeControl = Search.First<MaskCreator>();
        return fadeControl;
    }
}
