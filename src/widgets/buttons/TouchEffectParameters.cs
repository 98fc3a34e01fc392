using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Tells how a touched object wobbles or swirls.</summary>
public sealed class TouchEffectParameters
{
    public float duration = 0.3f;

    /// <summary>A wobble starts at its peak. A quarter of a wave brings it down to zero, and then this many half-waves follow.</summary>
    public int cycles = 1;

    /// <summary>With 1, the effect dies down evenly. With a higher value, it stays strong for longer and then dies down faster.</summary>
    public float powerDecay = 1;
    public float amplitude = 0.05f;

    /// <summary>While an object wobbles, its scale is also multiplied by this factor.</summary>
    public Vector3 extraScale = Vector3.One;

    /// <summary>The degrees per second that a swirl turns at its start.</summary>
    public float speed = 1;

    /// <summary>While a finger presses a touch button, its scale is multiplied by this factor.</summary>
    public Vector3 selectedScale = new(1.01f, 1.01f, 1);

    /// <summary>The scale at rest. For a touch button, zero means the widget's own scale.</summary>
    public Vector3 initialScale;

    /// <summary>
    /// Stretches the scale for a moment of the wobble: t is 0 at the start and 1 at the end. The result is false when the wobble is over.
    /// </summary>
    public bool WobbleReaction(float t, ref Vector3 scale)
    {
        if (IsOver(t)) return false;
        var stretch = Wobble(t, amplitude, cycles, powerDecay);
        scale = new(scale.x * (1 + stretch), scale.y * (1 - stretch), scale.z);
        return true;
    }

    public bool SwirlReaction(float t, ref Vector3 eulerAngles)
    {
        if (IsOver(t)) return false;
        eulerAngles.z += speed * (1 - MathF.Pow(t, powerDecay)) * Time.Smoothed;
        return true;
    }

    /// <summary>With a duration of 0, t starts as 0 / 0, which is NaN. The wobble is then over at once.</summary>
    private static bool IsOver(float t) => t >= 1 || float.IsNaN(t);

    /// <summary>Gives the stretch at t. It is greatest at the start, and has died down to zero at the end.</summary>
    public static float Wobble(float t, float amplitude, int cycles, float powerDecay) =>
        amplitude * (1 - MathF.Pow(t, powerDecay)) * MathF.Sin(MathF.PI * ((cycles + 0.5f) * t + 0.5f));
}
