namespace Kelvo.Engine;

public enum LightKind { Spot, Directional, Point }

/// <summary>Holds the values of a light. The engine does not use them: code must copy them into the global shader values.</summary>
public sealed class Light : Component
{
    public LightKind Kind { get; set; } = LightKind.Point;
    public float Range { get; set; } = 10;
    public Color Color { get; set; } = Color.White;
    public float Intensity { get; set; } = 1;
}
