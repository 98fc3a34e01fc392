using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Tells that an object was dropped below a place. A child who lets go too early, on the way to another place, drops it there. That is no
/// mistake.
/// </summary>
public sealed class Below : InstantAction
{
    public OwnerVar target = new();
    public Var<SceneObject?> place = new();

    /// <summary>How far the lower edge of the place lies above its position.</summary>
    public float edge;
    public string? below;

    protected override void Work()
    {
        if (target.Value is not { } thing || place.Value is not { } goal) return;
        if (thing.Transform.Position.y < goal.Transform.Position.y + edge) Send(below);
    }
}
