using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Switches off the boxes of all targets.</summary>
public sealed class QY_SUPPERHERO_OFF_COLLIDER : InstantAction
{
    public Var<SceneObject?> parentOtherGOs = new(), ufo = new(), robot = new();

    protected override void Work()
    {
        foreach (var box in parentOtherGOs.Value?.GetComponentsInChildren<BoxCollider>(includeInactive: true) ?? []) box.Enabled = false;
        ufo.Value?.GetComponent<BoxCollider>()?.Enabled = false;
        robot.Value?.GetComponent<BoxCollider>()?.Enabled = false;
    }
}

/// <summary>Fits the size of a letter's box collider to its text.</summary>
public sealed class QY_SUPPERHERO_SET_BOXCOLLIDER_FOR_LATTER : InstantAction
{
    /// <summary>The box is narrower and lower than the enlarged text by these lengths.</summary>
    private const float LessWidth = 1100, LessHeight = 600;
    private const float Depth = 325;

    public Var<SceneObject?> LabelGO = new();

    /// <summary>The size of the text is multiplied by this factor. Without a factor, the box is as large as the text.</summary>
    public Var<float> coef = new();

    protected override void Work()
    {
        if (LabelGO.Value?.GetComponent<RichText>() is not { } text) return;
        text.Rebuild();
        var size = text.TextBounds.Size;
        if (coef.Bound) size = size * coef.Value - new Vector3(LessWidth, LessHeight);
        text.GetComponent<BoxCollider>()?.Size = size with { z = Depth };
    }
}
