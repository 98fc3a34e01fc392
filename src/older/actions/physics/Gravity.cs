using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>While enabled, turns the 2D gravity as the device is tilted. On a desktop the arrow keys tilt the device.</summary>
public sealed class Gravity2dFromAcc : Script
{
    private const float Strength = 9;

    /// <summary>On a desktop, things fall straight down while no arrow key is pressed.</summary>
    protected override void OnUpdate()
    {
        // Each frame, because another component that ends may have laid the device flat.
        Tilt.Rest = Vector3.Down;
        Physics.Gravity = Input.Acceleration.Normalized * Strength;
    }

    protected override void OnDisable()
    {
        Tilt.LieFlat();
        Physics.Gravity = ZX_GravityResetter.Usual;
    }
}

/// <summary>Restores the usual gravity, in 2D and 3D, when its object is destroyed together with the scene.</summary>
public sealed class ZX_GravityResetter : Script
{
    internal static readonly Vector3 Usual = new(0, -9.81f, 0);

    protected override void OnDestroy()
    {
        Physics.Gravity = Usual;
        Physics.BallisticGravity = Usual;
    }
}
