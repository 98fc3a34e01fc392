using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Scene files store these numbers, so the numbers must stay as they are.</summary>
public enum TypeMoving
{
    Power = 0, PowerInOut = 1, Sin = 2, CircIn = 7, CircOut = 8, CircInOut = 9,
    SineIn = 10, SineOut = 11, SineInOut = 12, BackIn = 13, BackOut = 14, BackInOut = 15,
}

/// <summary>Tells how a strip glides to an item, and how many seconds the glide takes.</summary>
public sealed class MovingData
{
    public TypeMoving type = TypeMoving.CircOut;

    /// <summary>A glide takes minTime, and stepTime more for each item on its way, but never more than maxTime.</summary>
    public float minTime = 0.4f, maxTime = 0.8f, stepTime = 0.1f;
    public float power = 0.5f, amplitude = 1, backCoef = 1.5f;

    public bool isPower => type is TypeMoving.Power or TypeMoving.PowerInOut;
    public bool isSin => type == TypeMoving.Sin;
    public bool isBack => type is TypeMoving.BackIn or TypeMoving.BackOut or TypeMoving.BackInOut;

    /// <summary>Gives how much of the way is done at the time t. Time and way both count from 0 to 1.</summary>
    public float At(float t) => type switch
    {
        TypeMoving.Power => Power(t),
        // The strip swings out and back to its start, and only then jumps to its item.
        TypeMoving.Sin => amplitude * MathF.Sin(MathF.PI * t),
        TypeMoving.CircIn => Ease.InCirc.At(t),
        TypeMoving.CircOut => Ease.OutCirc.At(t),
        TypeMoving.CircInOut => Ease.InOutCirc.At(t),
        TypeMoving.SineIn => Ease.InSine.At(t),
        TypeMoving.SineOut => Ease.OutSine.At(t),
        TypeMoving.SineInOut => Ease.InOutSine.At(t),
        TypeMoving.BackIn => Back(t),
        TypeMoving.BackOut => 1 - Back(1 - t),
        TypeMoving.BackInOut => t < 0.5f ? Back(2 * t) / 2 : 1 - Back(2 - 2 * t) / 2,
        // This is PowerInOut. Numbers that TypeMoving does not list, such as 3 in a scene file, count as PowerInOut too.
        _ => t < 0.5f ? Power(2 * t) / 2 : 1 - Power(2 - 2 * t) / 2,
    };

    private float Power(float t) => MathF.Pow(t, power);
    private float Back(float t) => t * t * ((backCoef + 1) * t - backCoef);
}
