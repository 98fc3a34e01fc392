namespace Kelvo.Engine;

/// <summary>How the speed of a movement changes on its way: "In" begins slowly, "Out" ends slowly.</summary>
public enum Ease
{
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InBack, OutBack, InOutBack,
    InElastic, OutElastic, InOutElastic,
    InBounce, OutBounce, InOutBounce,

    /// <summary>The value goes to the end and back several times, and stops at the end.</summary>
    Flash,

    /// <summary>The movement follows an authored curve. Without such a curve it is linear.</summary>
    Custom,
}

public static class Eases
{
    /// <summary>How often Flash goes from one end to the other. After an odd number of times, the value stops at the end.</summary>
    private const int Flashes = 5;

    /// <summary>The progress at a fraction of the time. At the start it is exactly 0, and at the end exactly 1.</summary>
    public static float At(this Ease ease, float t) => t is > 0 and < 1 ? ease.Unclamped(t) : Mathf.Clamp01(t);

    /// <summary>
    /// The progress by formula alone, also for fractions below 0 and above 1. InExpo and OutExpo are a thousandth off at their ends.
    /// </summary>
    public static float Unclamped(this Ease ease, float t)
    {
        if (ease is Ease.Linear or Ease.Custom) return t;
        if (ease == Ease.Flash) return Mathf.PingPong(t * Flashes, 1);
        // The enum lists each family as In, Out and InOut. Out is the mirrored In.
        var index = ease - Ease.InSine;
        var family = (Family)(index / 3);
        var variant = index % 3;
        return variant switch
        {
            0 => In(family, t),
            1 => 1 - In(family, 1 - t),
            _ => t < 0.5f ? In(family, t * 2) / 2 : 1 - In(family, 2 - t * 2) / 2,
        };
    }

    private enum Family { Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Back, Elastic, Bounce }

    private static float In(Family family, float t) => family switch
    {
        Family.Sine => 1 - MathF.Cos(t * MathF.PI / 2),
        Family.Quad => t * t,
        Family.Cubic => t * t * t,
        Family.Quart => t * t * t * t,
        Family.Quint => t * t * t * t * t,
        Family.Expo => MathF.Pow(2, 10 * (t - 1)),
        Family.Circ => 1 - MathF.Sqrt(MathF.Max(0, 1 - t * t)),
        Family.Back => t * t * (2.70158f * t - 1.70158f),
        Family.Elastic => t is 0 or 1 ? t : -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1.075f) * MathF.Tau / 0.3f),
        _ => 1 - BounceOut(1 - t),
    };

    /// <summary>
    /// The value moves like a ball that falls from 0 to a floor at 1 and bounces three times. Each bounce is half as long as the bounce
    /// before.
    /// </summary>
    private static float BounceOut(float t)
    {
        const float steep = 7.5625f, part = 2.75f;
        return t switch
        {
            < 1 / part => steep * t * t,
            < 2 / part => Arc(t - 1.5f / part, 0.75f),
            < 2.5f / part => Arc(t - 2.25f / part, 0.9375f),
            _ => Arc(t - 2.625f / part, 0.984375f),
        };
        static float Arc(float fromMiddle, float middleValue) => steep * fromMiddle * fromMiddle + middleValue;
    }
}
