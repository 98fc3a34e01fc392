using Kelvo.Engine;
using Kelvo.Zibzab.Parental;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Creates the parental gate of the app.</summary>
public static class ParentalGates
{
    static ParentalGates() => Statics.OnReset(() => Factory = OptionalGate);

    /// <summary>Tests, and builds with another gate, replace this factory before the app starts.</summary>
    public static Func<IParentalGateService> Factory { get; set; } = OptionalGate;

    public static IParentalGateService Create() => Factory();

    private static OptionalParentalGate OptionalGate() => new();
}
