using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Colouring;

namespace Kelvo.ToolKit.Games;

/// <summary>Shows the chosen crayon or the eraser under the finger while the child paints on the open page.</summary>
public sealed class CrayonInHand : Script
{
    public Renderer crayon = null!, eraser = null!;

    /// <summary>The width and the height of the page, in the space of this object's parent.</summary>
    public Vector2 room;

    protected override void OnLateUpdate()
    {
        if (MouseEmulator.Instance is not { } pointer || ContourAnalyzisSettings.Instance is not { } settings) return;
        var at = Transform.Parent!.InverseTransformPoint(pointer.GetPos());
        var isOnPaper = MathF.Abs(at.x) < room.x / 2 && MathF.Abs(at.y) < room.y / 2;
        var mode = ContourDrawable.PaintModeOf(pointer);
        var isInUse = Stage_Draw.currently_drawing && isOnPaper && mode != 0;
        // The right button does the opposite of the left button: it erases with a crayon and paints with the eraser.
        var isRightButton = mode < 0;
        var erases = settings.MarkerIsEraser != isRightButton;
        crayon.Enabled = isInUse && !erases;
        eraser.Enabled = isInUse && erases;
        crayon.Material!.Color = settings.MarkerColor;
        Transform.LocalPosition = at with { z = Transform.LocalPosition.z };
    }
}
