using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Where the app gets its parental gate from.</summary>
public static class ParentalGates
{
    static ParentalGates() => Statics.OnReset(() => Factory = null);

    /// <summary>Set at launch by whoever draws the gate.</summary>
    public static Func<IParentalGateService>? Factory { get; set; }

    public static IParentalGateService? Create() => Factory?.Invoke();
}
