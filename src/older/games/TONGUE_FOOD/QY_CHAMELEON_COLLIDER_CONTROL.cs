using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Fits its capsule to the shape of the stretched parent. The capsule stands upright while the parent's y scale is above 1, and lies
/// otherwise.
/// </summary>
[Needs(typeof(CapsuleCollider))]
public sealed class QY_CHAMELEON_COLLIDER_CONTROL : Script
{
    private const int Lying = 0, Upright = 1;

    private CapsuleCollider Capsule => field ??= GetComponent<CapsuleCollider>()!;

    protected override void OnUpdate()
    {
        if (Transform.Parent is not { } parent) return;
        // A capsule along the z axis is never turned.
        if (Capsule.Axis is not (Lying or Upright)) return;
        Capsule.Axis = parent.LocalScale.y > 1 ? Upright : Lying;
    }
}
