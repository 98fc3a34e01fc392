using System.Globalization;

namespace Kelvo.ToolKit.Pipes;

/// <summary>A place along a chain. With a name it raises an event; without one it bounds a stretch that the finger must fill.</summary>
public abstract class PipeMark
{
    public string? name;
    public float progress;

    /// <summary>It is written "&lt;": once the front has passed it forward, the water runs by itself again.</summary>
    public bool isOn;

    /// <summary>It is written "&gt;": once the front has passed it forward, the water waits for the finger.</summary>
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
