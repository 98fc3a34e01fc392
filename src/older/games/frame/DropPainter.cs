using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>Shifts the colour of a station's drops and of the partitions between its pipes.</summary>
public abstract class DropPainter : InstantAction
{
    public Var<Material?> material = new(), PartitionMaterial = new(), PartitionMaterial2 = new();

    protected void Paint(float hue, float saturation, float value)
    {
        foreach (var painted in new[] { material.Value, PartitionMaterial.Value, PartitionMaterial2.Value })
            painted?.SetHSV(hue, saturation, value);
    }
}
