using Kelvo.Engine;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>A range of seconds.</summary>
public struct FloatInterval(float a, float b)
{
    [Authored] private float _min = MathF.Min(a, b), _max = MathF.Max(a, b);

    public FloatInterval(float value) : this(value, value) { }

    public readonly float min => _min;
    public readonly float max => _max;

    public readonly float GetRandomValue() => Rng.Range(_min, _max);
    public override readonly string ToString() => FormattableString.Invariant($"[{_min}, {_max}]");
}

/// <summary>Which parts of a promo's animation play, and the pauses after the intro and after each run of the background.</summary>
public sealed class PromoAnimationSettings
{
    public bool useIntro, useBckg;
    public FloatInterval switchDelay, bckgDelay;

    public bool disabled => !useIntro && !useBckg;
    public bool useSwitchDelay => useIntro && useBckg && switchDelay.max > 0;
    public bool useBckgDelay => bckgDelay.max > 0;
}
