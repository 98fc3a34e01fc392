namespace Kelvo.Engine;

internal static class Wrapping
{
    /// <summary>
    /// Times of clips and tweens that differ by less count as equal. It is larger than <see cref="Time.Epsilon"/>, since they pass
    /// through floats.
    /// </summary>
    public const double Epsilon = 1e-4;

    /// <summary>The place in the clip that a running time shows. A time equal to the length shows the last key, in a loop too.</summary>
    public static double Fold(this WrapMode wrap, double time, double length)
    {
        if (length <= 0) return 0;
        switch (wrap)
        {
            case WrapMode.Loop:
                var rest = time - Math.Floor(time / length) * length;
                return rest < Epsilon && time > Epsilon ? length : rest;
            case WrapMode.PingPong:
                var both = time - Math.Floor(time / (length * 2)) * length * 2;
                return both > length ? length * 2 - both : both;
            default:
                return Math.Clamp(time, 0, length);
        }
    }
}
