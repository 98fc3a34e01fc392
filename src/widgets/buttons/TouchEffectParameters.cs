using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>How something that is touched wobbles.</summary>
public sealed class TouchEffectParameters
{
    public float duration = 0.3f;

    /// <summary>The number of half-waves beyond the first quarter.</summary>
    public int cycles = 1;
    public float powerDecay = 1, amplitude = 0.05f;
    public Vector3 extraScale = Vector3.One;

    /// <summary>The degrees that the swirl turns in a second.</summary>
    public float speed = 1;

    /// <summary>The widget is larger by this factor while a finger presses.</summary>
    public Vector3 selectedScale = new(1.01f, 1.01f, 1);

    /// <summary>The scale at rest; zero takes the widget's own.</summary>
    public Vector3 initialScale;

    /// <summary>Stretches the scale at the share t of the time; false when it is over.</summary>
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

    /// <summary>Without a duration the share of the time is no number.</summary>
    private static bool IsOver(float t) => t >= 1 || float.IsNaN(t);

    /// <summary>Begins at its peak and dies down to nothing.</summary>
    public static float Wobble(float t, float amplitude, int cycles, float powerDecay) =>
        amplitude * (1 - MathF.Pow(t, powerDecay)) * MathF.Sin(MathF.PI * ((cycles + 0.5f) * t + 0.5f));
}
