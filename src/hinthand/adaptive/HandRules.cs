using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>The differences between the adaptive hands. The default values are those of <see cref="XJ_HelpHandControl"/>.</summary>
public sealed record HandRules
{
    public bool StartsOn { get; init; } = true;

    /// <summary>The hand stays away unless the parents have switched hints on.</summary>
    public bool ObeysSetting { get; init; }

    /// <summary>A quick success raises the child's level even if the hand has just shown the move.</summary>
    public bool CountsShownMoves { get; init; } = true;

    /// <summary>The hand writes to the console when the child succeeds or is away.</summary>
    public bool Logs { get; init; }

    /// <summary>The hand waits for the end of clips even if its setting WaitForAnimEnd is off.</summary>
    public bool AlwaysWaitsForClips { get; init; }

    /// <summary>The hand also shows hints for things without a parent.</summary>
    public bool HintsWithoutParent { get; init; }

    /// <summary>A drag without a target leaves the hand standing until it is switched off.</summary>
    public bool HoldsWithoutTarget { get; init; }

    /// <summary>Whether a material keeps its own colour while it fades out. Other materials take the colour of the hand.</summary>
    public Func<Material, bool> KeepsColor { get; init; } = static _ => true;

    /// <summary>The hand drags a copy of the thing, which is called the ghost. The ghost lies this far behind the hand.</summary>
    public float GhostDepth { get; init; } = 50;

    /// <summary>Changes the z scale of the ghost. Some hands make the ghost flatter than the thing.</summary>
    public Func<float, float> GhostThickness { get; init; } = static z => z;

    /// <summary>The ghost loses the composite colliders of the thing, whatever the hand's settings say.</summary>
    public bool StripsComposites { get; init; } = true;

    /// <summary>The ghost loses the other 2D colliders of the thing if the hand's setting AllColliders is on.</summary>
    public bool StripsColliders2D { get; init; } = true;

    /// <summary>The ghost loses all scripts and sounds of the thing.</summary>
    public bool StripsScripts { get; init; }

    /// <summary>The ghost is visible even if the renderer of the thing is switched off.</summary>
    public bool ShowsGhostMesh { get; init; }

    /// <summary>The place of the wave that spreads from the finger when the hand taps. It is measured from the hand.</summary>
    public Vector3 WavePlace { get; init; } = new(-20, 20, 0);
    public Vector3 WaveScale { get; init; } = Vector3.One;
    public bool WaveOnHandLayer { get; init; }
}
