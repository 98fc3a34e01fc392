using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Colouring;

/// <summary>
/// A canvas of square tiles. Tiles exist only where there is paint. Neighbouring tiles share a row or column of pixels. Call
/// <see cref="Paint"/> between <see cref="Begin"/> and <see cref="End"/>. End shows each changed tile once.
/// </summary>
public partial class CanvasPainter
{
    public enum PaintModes { Alpha, AlphaMax, Add }

    public CanvasPainterBrush? Brush;
    public int TileSize = 64;

    /// <summary>Only the tiles with the value true may be made. Null allows all tiles.</summary>
    public Dictionary<Vector2i, bool>? AllowedTiles;
    public readonly Dictionary<Vector2i, TextureTile> Tiles = [];
    public readonly List<TextureTile> DirtyTiles = [];
    public Color32 BackgroundColor = new(127, 127, 127);
    protected bool use_render, use_back, use_pixmap;

    // One delegate serves all stamps, so that painting makes no garbage. It reads the place of the current stamp from stampAt.
    private readonly Action<TextureTile> stampTile;
    private Vector2 stampAt;

    public CanvasPainter() => stampTile = tile => OnPaintTile(stampAt.x, stampAt.y, tile);

    public static Material DefaultCanvasMaterial => RuntimeAssets.MarkGC(new Material("Painter/CanvasTransparentShader"))!;

    /// <summary>The parent's local units are the canvas pixels.</summary>
    public Transform? Parent { get; set; }

    /// <summary>Each new tile gets a copy of this material. <see cref="Dispose"/> destroys the material.</summary>
    public Material? CanvasMaterial { get; set; }
    public bool EraserMode { get; set; }
    public PaintModes PaintMode { get; set; }

    public void Begin() => OnBegin();

    /// <summary>Sets one stamp of the brush with its middle at (x, y).</summary>
    public void Paint(float x, float y)
    {
        OnPaint(x, y);
        if (Brush == null) return;
        stampAt = new(x, y);
        var (left, right) = Reach(x, Brush.Width);
        var (bottom, top) = Reach(y, Brush.Height);
        PaintAction(new(left, bottom, right - left, top - bottom), stampTile);
    }

    /// <summary>Shows the changed tiles and returns their number.</summary>
    public int End()
    {
        OnEnd();
        var changed = DirtyTiles.Count;
        foreach (var tile in DirtyTiles)
        {
            UpdateTile(tile);
            tile.is_dirty = false;
        }
        DirtyTiles.Clear();
        return changed;
    }

    public void InitFromPixmap(Pixmap<Color32> pm, int x, int y, Dictionary<Vector2i, bool>? allowed_tiles = null) =>
        PaintAction(new(x, y, pm.w, pm.h), tile => tile.Blit(pm, x, y), allowed_tiles);

    /// <summary>Runs the action on each tile from the rectangle's lower left corner to its upper right corner.</summary>
    public void PaintAction(IntRect r, Action<TextureTile> paint_tile, Dictionary<Vector2i, bool>? allowed_tiles = null)
    {
        int left = TileAt(r.xMin, TileSize), right = TileAt(r.xMax, TileSize);
        int bottom = TileAt(r.yMin, TileSize), top = TileAt(r.yMax, TileSize);
        for (var ty = bottom; ty <= top; ty++)
            for (var tx = left; tx <= right; tx++)
                TileAction(tx, ty, paint_tile, allowed_tiles);
    }

    /// <summary>Runs the action on a tile. A missing tile is made first if it is allowed, but never for the eraser.</summary>
    public void TileAction(int tx, int ty, Action<TextureTile> paint_tile, Dictionary<Vector2i, bool>? allowed_tiles = null)
    {
        var key = new Vector2i(tx, ty);
        // All canvases share this field, so each canvas sets its own colour before it uses a tile.
        TextureTile.BackgroundColor = BackgroundColor;
        if (!Tiles.TryGetValue(key, out var tile))
        {
            var allowed = allowed_tiles ?? AllowedTiles;
            if (EraserMode || allowed?.GetValueOrDefault(key) == false) return;
            if (!CanvasMaterial) CanvasMaterial = DefaultCanvasMaterial;
            tile = new(tx, ty, TileSize, Parent, CanvasMaterial);
            Tiles[key] = tile;
            tile.InitTextures(use_render, use_back, use_pixmap);
        }
        paint_tile(tile);
        if (!tile.is_dirty) DirtyTiles.Add(tile);
        tile.is_dirty = true;
    }

    /// <summary>Drops the tiles whose keys are not in the map. The values in the map do not matter.</summary>
    public void IntersectTileSet(Dictionary<Vector2i, bool> allowed_tiles)
    {
        // Removing an entry does not disturb the loop over the dictionary.
        foreach (var (key, tile) in Tiles)
        {
            if (allowed_tiles.ContainsKey(key)) continue;
            tile.Dispose();
            Tiles.Remove(key);
            // End would fail for a tile that has given back its pixels.
            DirtyTiles.Remove(tile);
        }
    }

    public void Dispose()
    {
        OnDispose();
        CanvasMaterial = ObjectUtils.Dispose(CanvasMaterial);
        IntersectTileSet([]);
        AllowedTiles = null;
        Brush = null;
        Parent = null;
    }

    /// <summary>
    /// Returns the number of the tile that has this column or row of pixels. If two tiles share it, this is the right or upper tile.
    /// </summary>
    internal static int TileAt(int pixel, int tileSize)
    {
        float stride = Math.Max(1, tileSize - 1);
        return Mathf.FloorToInt(pixel / stride);
    }

    /// <summary>The canvas position of a tile's lower left pixel. Neighbouring tiles share a row or a column of pixels.</summary>
    internal static Vector2i OriginOf(Vector2i tile, int tileSize) => new(tile.x * (tileSize - 1), tile.y * (tileSize - 1));

    protected virtual void OnBegin() { }
    protected virtual void OnPaint(float x, float y) { }
    protected virtual void OnPaintTile(float x, float y, TextureTile tile) { }
    protected virtual void UpdateTile(TextureTile tile) { }
    protected virtual void OnEnd() { }
    protected virtual void OnDispose() { }

    /// <summary>
    /// Returns from where to where a stamp needs tiles, along one axis. A stamp of 4 pixels at place 10 covers the pixels 8 to 11. The
    /// result is 7 and 11: if two tiles share pixel 8, pixel 7 leads to the left tile, which must be painted too.
    /// </summary>
    private static (int first, int last) Reach(float place, float size)
    {
        const float halfPixel = 0.5f;
        // A stamp has whole pixels: a brush of the size 4.6 paints 5 of them.
        var pixels = Mathf.CeilToInt(size);
        var first = Mathf.FloorToInt(place - halfPixel - pixels / 2f);
        // The pixel at the rounded place is the middle of the stamp. An even stamp has one pixel fewer after the middle than before it.
        var last = Mathf.FloorToInt(place + halfPixel) + (pixels - 1) / 2;
        return (first, last);
    }
}
