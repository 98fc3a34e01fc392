using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace Kelvo.ToolKit.Colouring;

/// <summary>Decides on which points of a stroke a stamp falls, and with which of a preset's brushes.</summary>
internal sealed class StampSpacing
{
    private Vector2 previous;
    private float sinceStamp;

    /// <summary>The distance between the last two points.</summary>
    public float Step { get; private set; }

    /// <summary>Returns null where no stamp falls.</summary>
    public CanvasPainterBrush? BrushAt(Vector2i point, bool first, CanvasBrushPreset preset,
        CanvasBrushPreset.DrawableBrushCollection brushes, float intervalScale = 1)
    {
        Step = first ? 0 : Vector2.Distance(previous, point);
        previous = point;
        sinceStamp += Step;
        if (!first)
        {
            if (sinceStamp < preset.interval * brushes.current_brush.BrushSize * intervalScale) return null;
            var count = brushes.brushes.Length;
            // A random step never leads to the current brush, nor to the brush before it in the list. Old presets may depend on that.
            var step = preset.random && count > 2 ? Rng.Range(1, count - 1) : 1;
            brushes.current_id = (brushes.current_id + step) % count;
        }
        sinceStamp = 0;
        return brushes.current_brush;
    }
}
