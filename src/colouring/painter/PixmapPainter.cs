using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace Kelvo.ToolKit.Colouring;

/// <summary>
/// Follows a stroke. <see cref="Skipmap"/> tells which pixels of the current stamp need no paint, since the previous stamp has covered
/// them.
/// </summary>
public sealed class PixmapPainter
{
    private SkipmapCache? cache;
    private Vector2i previous;

    public Pixmap<Color32>? Brush { get; private set; }
    public uint[]? Skipmap { get; private set; }
    public bool IsStroke { get; private set; }

    public static Pixmap<Color32> CircleBrush(float size, float feather) => CircleBrush(size, feather, Color.White);

    public static Pixmap<Color32> CircleBrush(float size, float feather, Color32 color)
    {
        var n = (int)MathF.Ceiling(size);
        var disc = new Pixmap<Color32>(n, n);
        var middle = (n - 1) * 0.5f;

        // Half of the soft edge lies outside the radius, and must still fit into the map.
        var radius = (n - feather) * 0.5f;
        disc.ApplyCircle(middle, middle, radius, feather, (_, _, _, strength) => color with { a = (byte)(strength * 255) });
        return disc;
    }

    /// <summary>
    /// Makes skipmaps for movements to the eight neighbouring pixels. After a longer movement, the stamp is painted whole.
    /// </summary>
    public void SetBrush(Pixmap<Color32>? brush) => SetBrush(brush, brush == null ? null : new(brush, rX: 1, rY: 1));

    public void SetBrush(Pixmap<Color32>? brush, SkipmapCache? skipmap_cache)
    {
        Brush = brush;
        cache = skipmap_cache;
        EndStroke();
    }

    public void EndStroke()
    {
        IsStroke = false;
        // The skipmap for (0, 0) skips only transparent pixels, so the first stamp of a stroke is painted whole.
        SetSkipmap(0, 0);
    }

    /// <summary>
    /// Moves the stamp. With <paramref name="end_stroke"/>, the old stroke ends first, and a new stroke begins at (x, y).
    /// </summary>
    public void Move(int x, int y, bool end_stroke)
    {
        if (end_stroke) EndStroke();
        var place = new Vector2i(x, y);
        // A stamp in the same place keeps its skipmap, because the skipped pixels still need no paint.
        var hasMoved = place != previous;
        if (IsStroke && hasMoved) SetSkipmap(x - previous.x, y - previous.y);
        IsStroke = true;
        previous = place;
    }

    public void SetSkipmap(int dx, int dy) => Skipmap = cache?[dx, dy];
}
