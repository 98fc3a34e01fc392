using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Moves an object evenly from the origin to the edge of the circle, in the direction of the pointer. On the way back to the origin, the
/// object no longer follows the pointer.
/// </summary>
public sealed class JW_SPA_CometMove : SteeringAction
{
    protected override Vector2 Fly(Vector2 from)
    {
        if (!moveBack.Value) Aim();
        // If the graph has not kept the direction of the way out, the place of the object still tells it.
        else if (!direction.IsNamed) direction.Value = from.Normalized;
        CountSeconds();
        return direction.Value * (Share * radius.Value);
    }
}
