using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace Kelvo.ToolKit.Actions;

/// <summary>The base of actions that restyle a rounded rectangle. Values that the graph leaves out stay as they are.</summary>
public abstract class RoundRectStyler : InstantAction
{
    public Var<SceneObject?> go = new();
    public Var<float> gradientX = new(), gradientY = new();

    /// <summary>
    /// Logs a line for each value, as older builds did: "is None" for a missing value, and an empty line for a given value.
    /// </summary>
    public Var<bool> debugLog = new();

    // The log says "Go", as in older builds.
    protected SceneObject? Target => Given(go, "Go") ? go.Value : null;

    protected void MoveGradient(RoundRect style)
    {
        if (Given(gradientX, nameof(gradientX))) style.gradientPosition.x = gradientX.Value;
        if (Given(gradientY, nameof(gradientY))) style.gradientPosition.y = gradientY.Value;
    }

    protected bool Given(Variable value, string name)
    {
        var line = value.Bound ? "" : $"{name} is None";
        if (debugLog.Value) EngineConsole.Log(line);
        return value.Bound;
    }
}

/// <summary>Sets the size, pivot, corner radius or gradient place of a rounded rectangle in the scene.</summary>
[AlsoNamed("StyleRoundedRectangle")]
public sealed class QX_RoundRectMesh : RoundRectStyler
{
    public Var<float> borderRadius = new();
    public Var<Vector2> pivot = new(), size = new();

    protected override void Work()
    {
        if (Target?.GetComponent<RoundRectMesh>() is not { } panel) return;
        MoveGradient(panel.roundRect);
        if (Given(pivot, nameof(pivot))) panel.pivot = pivot.Value;
        if (Given(size, nameof(size))) panel.size = size.Value;
        if (Given(borderRadius, nameof(borderRadius))) panel.roundRect.borderRadius = borderRadius.Value;
        // The next action of the state may already measure the panel.
        panel.Refresh();
    }
}
