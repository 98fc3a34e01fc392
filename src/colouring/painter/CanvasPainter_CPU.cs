using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace Kelvo.ToolKit.Colouring;

/// <summary>
/// Paints on pixel maps in memory, which can be measured and saved. At the end of the painting, the changed maps are copied to textures.
/// </summary>
public sealed class CanvasPainter_CPU : CanvasPainter
{
    private readonly PixmapPainter pixmapPainter = new();

    // These delegates are made once, so that painting makes no garbage. They work on the arrays source and target.
    private readonly Action<int, int> erase, blend, blendMax, add;
    private Color32[] source = [], target = [];
    private bool wasErasing;

    public CanvasPainter_CPU()
    {
        use_pixmap = true;
        erase = (from, to) => target[to] = PaintOp_Erase(source[from], target[to]);
        blend = (from, to) => target[to] = PaintOp_AlphaBlend(source[from], target[to]);
        blendMax = (from, to) => target[to] = PaintOp_AlphaMax(source[from], target[to]);
        add = (from, to) => target[to] = PaintOp_Add(source[from], target[to]);
    }

    public Pixmap<Color32>? BakedBrushPixmap => pixmapPainter.Brush;
    public uint[]? Skipmap => pixmapPainter.Skipmap;
    public bool IsStroke => pixmapPainter.IsStroke;

    /// <summary>The canvas position of the current stamp's lower left pixel.</summary>
    public int BlitX { get; private set; }
    public int BlitY { get; private set; }

    public static Color32 PaintOp_Erase(Color32 s, Color32 d) => d with { a = (byte)(d.a * (255 - s.a) / 255) };

    public static Color32 PaintOp_AlphaBlend(Color32 s, Color32 d)
    {
        if (s.a == 255) return s;
        int weightOver = s.a * 255, weightUnder = d.a * (255 - s.a), weights = weightOver + weightUnder;
        if (weights == 0) return d;
        byte Mixed(byte over, byte under) => (byte)((weightOver * over + weightUnder * under) / weights);
        return new(Mixed(s.r, d.r), Mixed(s.g, d.g), Mixed(s.b, d.b), (byte)(weights / 255));
    }

    public static Color32 PaintOp_AlphaMax(Color32 s, Color32 d) => PaintOp_AlphaBlend(s, d) with { a = Math.Max(s.a, d.a) };

    public static Color32 PaintOp_Add(Color32 s, Color32 d)
    {
        byte Sum(byte over, byte under) => (byte)Math.Min(255, (d.a * under + s.a * over) / 255);
        return new(Sum(s.r, d.r), Sum(s.g, d.g), Sum(s.b, d.b), (byte)Math.Min(255, s.a + d.a));
    }

    /// <summary>Paints the current stamp on a pixel map. A canvas position plus the offset is the position on the map.</summary>
    public void PaintPixmap(Pixmap<Color32> pixmap, int ofsX, int ofsY)
    {
        if (BakedBrushPixmap is not { } stamp) return;
        source = stamp.pixels;
        target = pixmap.pixels;
        var painting = PaintMode switch { PaintModes.Add => add, PaintModes.AlphaMax => blendMax, _ => blend };
        var operation = EraserMode ? erase : painting;
        stamp.Paint(pixmap, ofsX + BlitX, ofsY + BlitY, operation, Skipmap);
    }

    protected override void OnBegin()
    {
        // Within a stroke, each stamp skips the pixels that the previous stamp has covered. But the eraser must not skip pixels that were
        // just painted, and the brush must not skip pixels that were just erased. So a change of mode ends the stroke.
        if (EraserMode != wasErasing) pixmapPainter.EndStroke();
        wasErasing = EraserMode;
        CheckBrushChanges();
    }

    protected override void OnPaint(float x, float y)
    {
        CheckBrushChanges();
        if (BakedBrushPixmap is not { } stamp) return;
        BlitX = (int)MathF.Round(x) - stamp.w / 2;
        BlitY = (int)MathF.Round(y) - stamp.h / 2;
        pixmapPainter.Move(BlitX, BlitY, end_stroke: false);
    }

    protected override void OnPaintTile(float x, float y, TextureTile tile) => PaintPixmap(tile.pixmap!, -tile.Origin.x, -tile.Origin.y);

    protected override void UpdateTile(TextureTile tile) => tile.pixmap!.ToTexture(tile.texture_front_2d!);

    protected override void OnDispose() => pixmapPainter.SetBrush(null);

    private void CheckBrushChanges()
    {
        // A brush makes a new CachedPixmap whenever its shape, size or colour changes.
        if (Brush?.CachedPixmap != BakedBrushPixmap) pixmapPainter.SetBrush(Brush?.CachedPixmap, Brush?.CachedSkipmap);
    }
}
