/*
 * Turns a start, an end and a share of the time into an eased number, or does so for the three
 * axes of a vector. A caller picks a curve with GetMethod, which looks it up in a table by the
 * number of the enum member, and then calls it directly or hands it to EaseForVector. Most curves
 * only name an Ease and leave the work to Along; linear, easeInOutBack, spring and clerp calculate
 * for themselves. Nothing is remembered between calls, so the caller has to keep the start, the
 * end and the share.
 */
using Kelvo.Engine;

namespace JD2;

/// <summary>The value between a start and an end at a share of the time.</summary>
public delegate float EaseFunction(float start, float end, float value);

/// <summary>
/// Easing curves that scenes choose by name. For a share below 0 or above 1, <see cref="linear"/> and <see cref="spring"/> give the start
/// or the end value. All other curves go on beyond the start and the end.
/// </summary>
public static class EaseCurvesFunctions
{
    /// <summary>
    /// The members take their numbers from their order: easeInQuad is 0, linear is 21. A new member
    /// needs its function at the same place in ByType, or the names after it would get the wrong
    /// curves.
    /// </summary>
    public enum EaseType
    {
        easeInQuad, easeOutQuad, easeInOutQuad,
        easeInCubic, easeOutCubic, easeInOutCubic,
        easeInQuart, easeOutQuart, easeInOutQuart,
        easeInQuint, easeOutQuint, easeInOutQuint,
        easeInSine, easeOutSine, easeInOutSine,
        easeInExpo, easeOutExpo, easeInOutExpo,
        easeInCirc, easeOutCirc, easeInOutCirc,
        linear, spring,
        easeInBounce, easeOutBounce, easeInOutBounce,
        easeInBack, easeOutBack, easeInOutBack,
        easeInElastic, easeOutElastic, easeInOutElastic,
    }

    /// <summary>In the order of <see cref="EaseType"/>.</summary>
    private static readonly EaseFunction[] ByType =
    [
        easeInQuad, easeOutQuad, easeInOutQuad,
        easeInCubic, easeOutCubic, easeInOutCubic,
        easeInQuart, easeOutQuart, easeInOutQuart,
        easeInQuint, easeOutQuint, easeInOutQuint,
        easeInSine, easeOutSine, easeInOutSine,
        easeInExpo, easeOutExpo, easeInOutExpo,
        easeInCirc, easeOutCirc, easeInOutCirc,
        linear, spring,
        easeInBounce, easeOutBounce, easeInOutBounce,
        easeInBack, easeOutBack, easeInOutBack,
        easeInElastic, easeOutElastic, easeInOutElastic,
    ];

    /// <summary>
    /// A number without a member, such as 40, gives linear instead of an index beyond the table.
    /// </summary>
    public static EaseFunction GetMethod(EaseType easeType) => Enum.IsDefined(easeType) ? ByType[(int)easeType] : linear;

    /// <summary>
    /// The axes share one value, so with a curve from ByType the result stays on the straight line
    /// through start and end, even when it overshoots. With clerp, each axis takes its own shorter
    /// way.
    /// </summary>
    public static Vector3 EaseForVector(Vector3 start, Vector3 end, float value, EaseFunction function) =>
        new(function(start.x, end.x, value), function(start.y, end.y, value), function(start.z, end.z, value));

    public static float linear(float start, float end, float value) => Mathf.Lerp(start, end, value);
    public static float easeInQuad(float start, float end, float value) => Along(Ease.InQuad, start, end, value);
    public static float easeOutQuad(float start, float end, float value) => Along(Ease.OutQuad, start, end, value);
    public static float easeInOutQuad(float start, float end, float value) => Along(Ease.InOutQuad, start, end, value);
    public static float easeInCubic(float start, float end, float value) => Along(Ease.InCubic, start, end, value);
    public static float easeOutCubic(float start, float end, float value) => Along(Ease.OutCubic, start, end, value);
    public static float easeInOutCubic(float start, float end, float value) => Along(Ease.InOutCubic, start, end, value);
    public static float easeInQuart(float start, float end, float value) => Along(Ease.InQuart, start, end, value);
    public static float easeOutQuart(float start, float end, float value) => Along(Ease.OutQuart, start, end, value);
    public static float easeInOutQuart(float start, float end, float value) => Along(Ease.InOutQuart, start, end, value);
    public static float easeInQuint(float start, float end, float value) => Along(Ease.InQuint, start, end, value);
    public static float easeOutQuint(float start, float end, float value) => Along(Ease.OutQuint, start, end, value);
    public static float easeInOutQuint(float start, float end, float value) => Along(Ease.InOutQuint, start, end, value);
    public static float easeInSine(float start, float end, float value) => Along(Ease.InSine, start, end, value);
    public static float easeOutSine(float start, float end, float value) => Along(Ease.OutSine, start, end, value);
    public static float easeInOutSine(float start, float end, float value) => Along(Ease.InOutSine, start, end, value);
    public static float easeInExpo(float start, float end, float value) => Along(Ease.InExpo, start, end, value);
    public static float easeOutExpo(float start, float end, float value) => Along(Ease.OutExpo, start, end, value);
    public static float easeInOutExpo(float start, float end, float value) => Along(Ease.InOutExpo, start, end, value);
    public static float easeInCirc(float start, float end, float value) => Along(Ease.InCirc, start, end, value);
    public static float easeOutCirc(float start, float end, float value) => Along(Ease.OutCirc, start, end, value);
    public static float easeInOutCirc(float start, float end, float value) => Along(Ease.InOutCirc, start, end, value);
    public static float easeInBounce(float start, float end, float value) => Along(Ease.InBounce, start, end, value);
    public static float easeOutBounce(float start, float end, float value) => Along(Ease.OutBounce, start, end, value);
    public static float easeInOutBounce(float start, float end, float value) => Along(Ease.InOutBounce, start, end, value);
    public static float easeInBack(float start, float end, float value) => Along(Ease.InBack, start, end, value);
    public static float easeOutBack(float start, float end, float value) => Along(Ease.OutBack, start, end, value);
    public static float easeInElastic(float start, float end, float value) => Along(Ease.InElastic, start, end, value);
    public static float easeOutElastic(float start, float end, float value) => Along(Ease.OutElastic, start, end, value);
    public static float easeInOutElastic(float start, float end, float value) => Along(Ease.InOutElastic, start, end, value);

    /// <summary>Overshoots at both ends, as far as <see cref="easeInBack"/> and <see cref="easeOutBack"/> do at one end.</summary>
    public static float easeInOutBack(float start, float end, float value)
    {
        const float swingOfEaseInBack = 1.70158f;
        // Each half has only half the height. The wider swing makes up for this.
        const float swing = swingOfEaseInBack * 1.525f;
        // The second half is the first one turned about the middle. From 0 to 100, a value of 0.25
        // gives about −10 and 0.75 gives about 110. Both halves give 0.5 at the middle, so there
        // is no jump.
        var share = value < 0.5f ? Half(2 * value) : 1 - Half(2 - 2 * value);
        return Mathf.LerpUnclamped(start, end, share);
        // Runs from 0 at t = 0 to 0.5 at t = 1, and is negative until t is about 0.72, which makes
        // the dip before the start.
        static float Half(float t) => t * t * ((swing + 1) * t - swing) / 2;
    }

    /// <summary>Overshoots the end, and swings back and forth until it rests at the end.</summary>
    public static float spring(float start, float end, float value)
    {
        // Beyond 1, the power below would have a negative base and give NaN.
        var t = Mathf.Clamp01(value);
        // The cube makes the swings quicker towards the end, while the power shrinks them to 0 at
        // t = 1.
        var wobble = MathF.Sin(t * MathF.PI * (0.2f + 2.5f * t * t * t)) * MathF.Pow(1 - t, 2.2f);
        // The last factor falls from 2.2 to 1 and drives the value past the end early: at t = 0.5
        // the share is already about 1.05. At t = 1 it is exactly 1.
        return Mathf.LerpUnclamped(start, end, (wobble + t) * (1 + 1.2f * (1 - t)));
    }

    /// <summary>Goes from one angle to another on the shorter way. The result, in degrees, may lie outside 0 to 360.</summary>
    public static float clerp(float start, float end, float value)
    {
        var change = end - start;
        // From 350 to 10 the change is −340 and becomes 20, so the way ends at 370, the same
        // direction as 10. One correction is enough for angles that differ by at most 540 degrees.
        // A difference of exactly 180 keeps its sign.
        if (change < -180) change += 360;
        else if (change > 180) change -= 360;
        return start + value * change;
    }

    /// <summary>
    /// The eased share can leave the range from 0 to 1 even when value is inside it, as with the
    /// back and elastic curves. A clamped mix would cut off that overshoot.
    /// </summary>
    private static float Along(Ease ease, float start, float end, float value) => Mathf.LerpUnclamped(start, end, ease.Unclamped(value));
}
