using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>A letter to trace.</summary>
public sealed class Character
{
    public Curve[] curves = [new()];

    /// <summary>
    /// A stroke can be shown as a row of dots. Each entry keeps the beginning of a part free of dots: x is the stroke, y is the part, and z
    /// is the length without dots.
    /// </summary>
    public Vector3i[]? indents;

    /// <summary>
    /// A stroke that the child has left unfinished is erased from its end. Erasing stops at these places: x is the stroke, and y is the
    /// part at whose end erasing stops.
    /// </summary>
    public Vector2i[]? additionalEnds;

    public float width;
    public Color backgroundColor, drawingColor;

    public Character() { }

    public Character(Curve[] curves, float width)
    {
        this.curves = curves;
        this.width = width;
        backgroundColor = new(1, 0.5f, 0.5f);
        drawingColor = Color.Red;
    }

    /// <summary>The parts of a stroke at whose ends erasing stops.</summary>
    public List<int> StopsOf(int curveIndex) => [.. from end in additionalEnds ?? [] where end.x == curveIndex select end.y];
}

public struct Vector3i(int x, int y, int z)
{
    public int x = x, y = y, z = z;
}

public sealed class ScriptableCharacter : DataAsset
{
    public Character character = new([], 100);
}
