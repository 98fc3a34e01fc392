using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Makes a splash in its parent's <see cref="Water"/> when a body enters its segment of the surface.</summary>
public sealed class WaterDetector : Script
{
    private void OnTriggerEnter2D(Collider2D other)
    {
        if (other.Body is { } body)
            Transform.Parent?.GetComponent<Water>()?.Splash(Transform.Position.x, body.Velocity.y * body.Mass / 40, playSound: false);
    }
}
