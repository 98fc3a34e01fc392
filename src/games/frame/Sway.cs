using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Keeps scenery gently moving to and fro, never in step with its like. It adds to whatever else moves the object.</summary>
public sealed class Sway : Script
{
    /// <summary>How far it goes to each side.</summary>
    public Vector2 move;
    public float degrees;

    /// <summary>The time that one swing takes, there and back.</summary>
    public float seconds = 4;

    private float phase;

    /// <summary>The swing, from -1 to 1, that the object's place already contains.</summary>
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
