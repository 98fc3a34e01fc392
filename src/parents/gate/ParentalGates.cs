using Kelvo.Engine;
using Kelvo.Zibzab.Parental;

namespace Kelvo.Legacy.ToolKit;

/// <summary>The place from which the app gets its parental gate.</summary>
public static class ParentalGates
{
    static ParentalGates() => Statics.OnReset(() => Factory = OptionalGate);

    /// <summary>Tests and builds with another gate set their own before the app starts up.</summary>
    public static Func<IParentalGateService> Factory { get; set; } = OptionalGate;

    public static IParentalGateService Create() => Factory();

    private static OptionalParentalGate OptionalGate() => new();
}
