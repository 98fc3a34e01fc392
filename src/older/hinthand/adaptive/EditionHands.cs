using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>An adaptive hand that needs the parents' permission. Without it, the hand hides its container and finishes.</summary>
public abstract class EditionHand(HandRules rules)
    : AdaptiveHand(rules with { ObeysSetting = true, Logs = true, StripsComposites = false });

/// <summary>
/// The adaptive hand for flat scenes. The copy of a thing that the hand drags is called the ghost. The ghost and the wave of a tap lie
/// close behind the hand.
/// </summary>
public sealed class JD1_XJ_HelpHandControl() : EditionHand(new()
{
    GhostDepth = 10,
    GhostThickness = static z => z / 10,
    StripsColliders2D = false,
    WavePlace = new(-20, 20, 1),
    WaveScale = new(1, 1, 0.01f),
    // The name of a shader contains "TC" when its materials have a colour of their own.
    KeepsColor = static material => material.Shader.Name.Contains("TC", StringComparison.Ordinal),
})
{
    /// <summary>Stands the ghost upright. In spite of its name, this field does not change the scale.</summary>
    public Var<bool> resetScale = true;

    protected override bool GhostStandsUpright => resetScale.Value;
}

/// <summary>The adaptive hand that also shows hints for things without a parent.</summary>
public sealed class JD2_XJ_HelpHandControl() : EditionHand(new()
{
    HintsWithoutParent = true,
    GhostThickness = static _ => 0.01f,
    WaveOnHandLayer = true,
})
{
    /// <summary>Stands the ghost upright.</summary>
    public Var<bool> resetRotation = true;

    protected override bool GhostStandsUpright => resetRotation.Value;
}

/// <summary>The adaptive hand whose ghost shows even when the thing's own picture is switched off.</summary>
public sealed class JD3_XJ_HelpHandControl()
    : EditionHand(new() { StripsColliders2D = false, ShowsGhostMesh = true, KeepsColor = static _ => false });
