namespace Kelvo.Engine;

internal static class Wrapping
{
    /// <summary>
    /// Times of clips and tweens count as equal when they differ by less than this. These times are stored as floats, so
    /// <see cref="Time.RoundingError"/> would be too small.
    /// </summary>
    public const double Epsilon = 1e-4;

    /// <summary>
    /// Turns a running time into a time within the clip. A frame that falls on the end of a round shows the last pose of the clip, and not
    /// its first.
    /// </summary>
    public static double Fold(this WrapMode wrap, double time, double length)
    {
        if (length <= 0) return 0;
        switch (wrap)
        {
            case WrapMode.Loop:
                var rest = time - Math.Floor(time / length) * length;
                return rest < Epsilon && time > Epsilon ? length : rest;
            case WrapMode.PingPong:
                var roundTrip = length * 2;
                var inRoundTrip = time - Math.Floor(time / roundTrip) * roundTrip;
                return inRoundTrip > length ? roundTrip - inRoundTrip : inRoundTrip;
            default:
                return Math.Clamp(time, 0, length);
        }
    }
}
