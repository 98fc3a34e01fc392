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

    /// <summary>The swing of the last frame, from -1 to 1. The object is moved only by the difference to the new swing.</summary>
    private float shown;

    protected override void OnStart() => phase = Rng.Range(0f, 1f);

    protected override void OnUpdate()
    {
        phase += Time.Delta / MathF.Max(seconds, 0.1f);
        var swing = MathF.Sin(phase * MathF.Tau);
        Transform.LocalPosition += (Vector3)move * (swing - shown);
        Transform.Rotate(0, 0, degrees * (swing - shown));
        shown = swing;
    }
}
