using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Ends a flight: the owner loses its body. If the graph names another object, that object stops too, but keeps its body.
/// </summary>
[AlsoNamed("EndHeroFlight")]
public sealed class QY_SUPERHERO_STOP_PLAYER : InstantAction
{
    public OwnerVar sceneObject = new();

    protected override void Work()
    {
        if (Owner.GetComponent<BallisticBody>() is not { } body) return;
        sceneObject.Get<BallisticBody>()?.Velocity = Vector3.Zero;
        EngineObject.Destroy(body);
    }
}
