using System.Globalization;

namespace Kelvo.ToolKit.Pipes;

/// <summary>
/// A place along a chain. A named mark only raises an event. An unnamed mark switches the flow on or off. While the flow is off, the water
/// waits for the finger.
/// </summary>
public abstract class PipeMark
{
    public string? name;
    public float progress;

    /// <summary>Switches the flow on for water that passes forwards, and off for water that passes back. Written as "&lt;".</summary>
    public bool isOn;

    /// <summary>Switches the flow off for water that passes forwards, and on for water that passes back. Written as "&gt;".</summary>
    public bool isOff;

    public override string ToString()
    {
        var on = isOn ? "<" : "";
        var off = isOff ? ">" : "";
        return FormattableString.Invariant($"({progress} {on}{name}{off})");
    }

    /// <summary>Reads a number in the same way on every device; a comma may stand for the point.</summary>
    internal static bool ParseNumber(string text, out float number) =>
        float.TryParse(text.Replace(',', '.'), NumberStyles.Float, CultureInfo.InvariantCulture, out number) && float.IsFinite(number);
}
