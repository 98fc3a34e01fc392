using Kelvo.Engine;
using Kelvo.ToolKit.Calligraphy;
using Kelvo.ToolKit.Content;
using Curve = Kelvo.ToolKit.Calligraphy.Curve;

namespace Kelvo.ToolKit.DevTools;

/// <summary>
/// Shows all letters that have strokes. The colours tell the order of the strokes, and a dot marks where each stroke begins.
/// </summary>
public sealed class StrokeGallery : Script
{
    private const float StrokeWidth = 120, DotSize = 60;

    public int columns = 12;
    public Vector2 cell = new(1100, 1350);
    public Color[] colors = [];

    protected override void OnStart()
    {
        foreach (var (i, letter) in LetterStrokes.Known.Index())
            foreach (var (order, curve) in Alphabet.CharacterOf(letter, width: StrokeWidth).curves.Index())
            {
                // Later strokes lie in front of earlier ones. Each dot lies between its own stroke and the next.
                var at = new Vector3(i % columns * cell.x, -(i / columns) * cell.y, -2 * order);
                // A curve needs a direction, so the dot is a very short stroke with round ends.
                var dot = new CurvePart(curve.startPoint, curve.startPoint, curve.startPoint, curve.startPoint + Vector2.Up);
                Show(curve, StrokeWidth, colors[order % colors.Length], at);
                Show(new([dot]), DotSize, Color.Black, at with { z = at.z - 1 });
            }
    }

    private void Show(Curve curve, float width, Color color, Vector3 at)
    {
        var band = BackgroundGenerator.CreateCurveBackground(curve, width, color).Transform;
        band.SetParent(Transform, keepWorld: false);
        band.LocalPosition = at;
    }
}
