using System.Globalization;

namespace Kelvo.ToolKit.Pipes;

/// <summary>
/// A place along a chain. A named mark raises an event. An unnamed mark begins or ends a stretch that the finger must fill.
/// </summary>
public abstract class PipeMark
{
    public string? name;
    public float progress;

    /// <summary>Written as "&lt;". Water that passes this mark forwards flows by itself again.</summary>
    public bool isOn;

    /// <summary>Written as "&gt;". Water that passes this mark forwards waits for the finger.</summary>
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
