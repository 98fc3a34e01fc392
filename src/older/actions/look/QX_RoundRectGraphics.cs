using Kelvo.Legacy.ToolKit;

namespace Kelvo.ToolKit.Actions;

/// <summary>Moves the gradient of a rounded rectangle in the interface.</summary>
public sealed class QX_RoundRectGraphics : RoundRectStyler
{
    protected override void Work()
    {
        if (Target?.GetComponent<RoundRectGraphic>() is { } panel) MoveGradient(panel.roundRect);
    }
}
