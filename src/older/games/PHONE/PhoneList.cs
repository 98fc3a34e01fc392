using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Makes the list as high as its rows.</summary>
public sealed class QY_PHONE_SCRROL_SIZE : InstantAction
{
    public Var<int> countButton = new();

    /// <summary>Has no effect.</summary>
    public Var<Vector3> startPosition = new();

    /// <summary>Only y is used. It is the distance from one row to the next.</summary>
    public Var<Vector3> nextPosition = new();
    public Var<SceneObject?> go = new();

    protected override void Work() =>
        (go.Value?.Transform as Rectangle)?.SizeDelta = new(0, MathF.Abs(nextPosition.Value.y * countButton.Or(Children.Count(go.Value))));
}

/// <summary>Changes nothing: the list stops by itself.</summary>
public sealed class QY_PHONE_STOPSCROLL : InstantAction
{
    public Var<SceneObject?> go = new();
    public Var<bool> trigger = new();

    protected override void Work() { }
}
