using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Keeps scenery gently moving to and fro. Each object starts at a random point of the swing, so that objects do not move in step. Other
/// movements of the object go on at the same time.
/// </summary>
public sealed class Sway : Script
{
    /// <summary>How far the object moves to each side.</summary>
    public Vector2 move;
    public float degrees;

    /// <summary>The time that one swing takes, there and back.</summary>
    public float seconds = 4;

    private float phase;

    /// <summary>
    /// Grows from 0 to 1 during the first quarter of a swing. Without it, an object that is shown would jump to its random point of the
    /// swing in the next frame.
    /// </summary>
    private float strength;

    /// <summary>The swing of the last frame, from -1 to 1. The object is moved only by the difference to the new swing.</summary>
    private float shown;

    protected override void OnStart() => phase = Rng.Range(0f, 1f);

    protected override void OnUpdate()
    {
        var step = Time.Delta / MathF.Max(seconds, 0.1f);
        phase += step;
        strength = MathF.Min(strength + 4 * step, 1);
        var swing = strength * MathF.Sin(phase * MathF.Tau);
        Transform.LocalPosition += (Vector3)move * (swing - shown);
        Transform.Rotate(0, 0, degrees * (swing - shown));
        shown = swing;
    }
}
