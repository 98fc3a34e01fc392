using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>How a hand treats a thing that plays a clip, or whose parent does.</summary>
public enum AnimationRule
{
    /// <summary>
    /// With <c>WaitForAnimEnd</c> the hand waits for the clips of the thing and its parent. A thing without a parent gets no hint.
    /// </summary>
    NeedsParent,

    /// <summary>The hand waits as with <see cref="NeedsParent"/>, but a thing without a parent gets its hint at once.</summary>
    ParentOptional,

    /// <summary>It waits for the parent even without <c>WaitForAnimEnd</c>.</summary>
    ParentAlways,
}

/// <summary>All that the adaptive hands differ in; the defaults are those of <see cref="XJ_HelpHandControl"/>.</summary>
public sealed record HandRules
{
    public bool StartsOn { get; init; } = true;

    /// <summary>Stays away unless the parents have switched hints on.</summary>
    public bool ObeysSetting { get; init; }

    /// <summary>Writes to the console what it notices of the child.</summary>
    public bool Logs { get; init; }
    public AnimationRule Animation { get; init; }

    /// <summary>A drag without a target leaves the hand standing until it is switched off.</summary>
    public bool HoldsWithoutTarget { get; init; }

    /// <summary>Which materials fade in their own colour; the others take the hand's.</summary>
    public Func<Material, bool> KeepsColor { get; init; } = static _ => true;

    /// <summary>How far the ghost rides behind the hand.</summary>
    public float GhostDepth { get; init; } = 50;

    /// <summary>The ghost's local z scale, from the one that would keep its size.</summary>
    public Func<float, float> GhostThickness { get; init; } = static z => z;
    public bool StripsComposites { get; init; } = true;
    public bool StripsColliders2D { get; init; } = true;

    /// <summary>The ghost is a mere picture: no script or sound of the thing comes along.</summary>
    public bool StripsScripts { get; init; }
    public bool ShowsGhostMesh { get; init; }

    public Vector3 WavePlace { get; init; } = new(-20, 20, 0);
    public Vector3 WaveScale { get; init; } = Vector3.One;
    public bool WaveOnHandLayer { get; init; }
}
