using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Makes a splash in its parent's <see cref="Water"/> when a body enters its segment of the surface.</summary>
public sealed class WaterDetector : Script
{
    /// <summary>The larger this mass, the less a body moves the water.</summary>
    private const float WaterMass = 40;

    private void OnTriggerEnter2D(Collider2D other)
    {
        if (other.Body is not { } body) return;
        var velocity = body.Velocity.y * body.Mass / WaterMass;
        Transform.Parent?.GetComponent<Water>()?.Splash(Transform.Position.x, velocity, playSound: false);
    }
}
