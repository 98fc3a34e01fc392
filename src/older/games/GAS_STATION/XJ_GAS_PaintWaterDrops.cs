using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Gives the drops and the partitions the colour of the fuel whose button was pressed.</summary>
public sealed class XJ_GAS_PaintWaterDrops : DropPainter
{
    public Var<string> buttonName = "";

    /// <summary>Has no effect.</summary>
    public Var<SceneObject?> curLitera = new();

    protected override void Work()
    {
        var (hue, saturation, value) = ColourOf(buttonName.Value);
        Paint(hue, saturation, value);
    }

    /// <summary>
    /// Returns the changes that turn the colour of plain water into the colour of the fuel. The hue is a share of the colour circle, so
    /// 1.24 has the same effect as 0.24.
    /// </summary>
    private static (float hue, float saturation, float value) ColourOf(string button) => button switch
    {
        "Rainbow" => (0.1f, 0, 0.5f),
        "Fire" => (0.5f, 0, 0.5f),
        "Bubbles" => (0.4f, 0, 0.5f),
        "Smoke" => (0, -0.8f, 0),
        "Notes" => (1.24f, 0, 0.5f),
        "Levin" => (1.05f, 0, 0),
        _ => (0, 0, 0),
    };
}
