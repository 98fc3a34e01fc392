using Kelvo.Engine;
using Kelvo.Zibzab.Parental;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Where the app gets its parental gate from.</summary>
public static class ParentalGates
{
    static ParentalGates()
    {
        Reset();
        Statics.OnReset(Reset);
    }

    /// <summary>Tests and builds with another gate set their own before the app starts up.</summary>
    public static Func<IParentalGateService> Factory { get; set; }

    public static IParentalGateService Create() => Factory();

    [System.Diagnostics.CodeAnalysis.MemberNotNull(nameof(Factory))]
    private static void Reset() => Factory = () => new OptionalParentalGate();
}
