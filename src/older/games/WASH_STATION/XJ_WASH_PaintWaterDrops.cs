namespace Kelvo.ToolKit.Games;

/// <summary>
/// Shows the drops and the partitions in their own colours again, by setting the shifts of hue, saturation and value to 0.
/// </summary>
public sealed class XJ_WASH_PaintWaterDrops : DropPainter
{
    protected override void Work() => Paint(hue: 0, saturation: 0, value: 0);
}
