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
    InFlash, OutFlash, InOutFlash,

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

    /// <summary>The progress for any fraction of the time, also below 0 and above 1.</summary>
    public static float Unclamped(this Ease ease, float t)
    {
        if (ease is Ease.Linear or Ease.Custom) return t;
        if (ease == Ease.Flash) return ThereAndBack(t);
        // Ease lists the families in the same order as the enum Family, and each family as In, Out and InOut.
        const int variants = 3;
        var index = ease - Ease.InSine;
        var family = (Family)(index / variants);
        return (index % variants) switch
        {
            0 => In(family, t),
            1 => Out(family, t),
            // InOut is In during the first half of the time, and Out during the second half.
            _ => t < 0.5f ? In(family, t * 2) / 2 : 0.5f + Out(family, t * 2 - 1) / 2,
        };
    }

    private enum Family { Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Back, Elastic, Bounce, Flash }

    /// <summary>Out is In played backwards.</summary>
    private static float Out(Family family, float t) => 1 - In(family, 1 - t);

    private static float In(Family family, float t) => family switch
    {
        Family.Sine => 1 - MathF.Cos(t * MathF.PI / 2),
        Family.Quad => t * t,
        Family.Cubic => t * t * t,
        Family.Quart => t * t * t * t,
        Family.Quint => t * t * t * t * t,
        Family.Expo => MathF.Pow(2, 10 * (t - 1)),
        Family.Circ => 1 - MathF.Sqrt(MathF.Max(0, 1 - t * t)),
        // With these numbers the value first goes back by a tenth of the way.
        Family.Back => t * t * (2.70158f * t - 1.70158f),
        Family.Elastic => ElasticIn(t),
        Family.Bounce => 1 - BounceOut(1 - t),
        // Each time the value goes a little further than before.
        _ => t * ThereAndBack(t),
    };

    private static float ThereAndBack(float t) => Mathf.PingPong(t * Flashes, 1);

    /// <summary>The value swings more and more widely around 0, and the last swing ends at 1.</summary>
    private static float ElasticIn(float t)
    {
        const float period = 0.3f;
        if (t == 0) return 0;
        var width = MathF.Pow(2, 10 * (t - 1));
        return width * MathF.Cos((t - 1) * MathF.Tau / period);
    }

    /// <summary>
    /// The value moves like a ball that falls from 0 to a floor at 1 and bounces three times. Each bounce is half as long as the bounce
    /// before.
    /// </summary>
    private static float BounceOut(float t)
    {
        // The fall takes 1 unit of time, and the bounces take 1, 1/2 and 1/4. Together these are 2.75 units.
        var time = t * 2.75f;
        return time switch
        {
            < 1 => time * time,
            < 2 => Bounce(start: 1, length: 1),
            < 2.5f => Bounce(start: 2, length: 0.5f),
            _ => Bounce(start: 2.5f, length: 0.25f),
        };

        // A bounce is a parabola that is 1 at its start and at its end.
        float Bounce(float start, float length) => 1 - (time - start) * (start + length - time);
    }
}
