namespace Kelvo.Engine;

/// <summary>Float helpers; angles in degrees unless a name says otherwise.</summary>
public static class Mathf
{
    public const float Deg2Rad = MathF.PI / 180f;
    public const float Rad2Deg = 180f / MathF.PI;

    /// <summary>A vector of this length or less normalises to zero.</summary>
    public const float TinyLength = 1e-5f;

    public static float Clamp01(float value) => Math.Clamp(value, 0, 1);
    public static float Lerp(float a, float b, float t) => a + (b - a) * Clamp01(t);
    public static float LerpUnclamped(float a, float b, float t) => a + (b - a) * t;
    public static float InverseLerp(float a, float b, float value) => a == b ? 0 : Clamp01((value - a) / (b - a));

    /// <summary>Never passes <paramref name="target"/>.</summary>
    public static float MoveTowards(float current, float target, float step) =>
        MathF.Abs(target - current) <= step ? target : current + MathF.Sign(target - current) * step;

    /// <summary>Halves go to the even number.</summary>
    public static int RoundToInt(float value) => (int)MathF.Round(value, MidpointRounding.ToEven);
    public static int FloorToInt(float value) => (int)MathF.Floor(value);
    public static int CeilToInt(float value) => (int)MathF.Ceiling(value);

    /// <summary>
    /// The numbers may differ by a millionth of the larger one, or near 0 by a few of the smallest steps of a float.
    /// </summary>
    public static bool Approximately(float a, float b) =>
        MathF.Abs(a - b) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);

    /// <summary>Adds or takes off whole lengths, until the value lies between 0 and <paramref name="length"/>.</summary>
    public static float Repeat(float value, float length)
    {
        var rest = value - MathF.Floor(value / length) * length;
        // Rounding errors can put the rest just outside this range.
        return Math.Clamp(rest, 0, length);
    }

    public static float PingPong(float value, float length)
    {
        var t = Repeat(value, length * 2);
        return length - MathF.Abs(t - length);
    }

    /// <summary>The shorter way from one angle to another, −180 to 180.</summary>
    public static float DeltaAngle(float from, float to)
    {
        var delta = Repeat(to - from, 360);
        return delta > 180 ? delta - 360 : delta;
    }

    public static float LerpAngle(float a, float b, float t) => a + DeltaAngle(a, b) * Clamp01(t);

    public static float MoveTowardsAngle(float current, float target, float step)
    {
        var delta = DeltaAngle(current, target);
        return MathF.Abs(delta) <= step ? target : MoveTowards(current, current + delta, step);
    }

    /// <summary>The share of the <paramref name="seconds"/> that has passed, from 0 to 1. Without any seconds the share is 1.</summary>
    public static float Progress(double elapsed, float seconds) => seconds > 0 ? Clamp01((float)elapsed / seconds) : 1;

    public static float SmoothStep(float from, float to, float t)
    {
        t = Clamp01(t);
        return from + (to - from) * t * t * (3 - 2 * t);
    }

    /// <summary>
    /// Follows the target like a critically damped spring. The caller keeps the velocity from one call to the next. A target that moves
    /// evenly is followed about <paramref name="smoothTime"/> seconds behind.
    /// </summary>
    public static float SmoothDamp(float current, float target, ref float velocity, float smoothTime, float deltaTime)
    {
        if (deltaTime <= 0) return current;
        var omega = 2 / MathF.Max(0.0001f, smoothTime);
        var decay = MathF.Exp(-omega * deltaTime);
        var delta = current - target;
        var pull = (velocity + omega * delta) * deltaTime;
        velocity = (velocity - omega * pull) * decay;
        return target + (delta + pull) * decay;
    }
}
