using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Tells the <see cref="Water"/> above it of bodies that enter its segment.</summary>
public sealed class WaterDetector : Script
{
    private void OnTriggerEnter2D(Collider2D other)
    {
        if (other.Body is { } body)
            Transform.Parent?.GetComponent<Water>()?.Splash(Transform.Position.x, body.Velocity.y * body.Mass / 40, playSound: false);
    }
}
