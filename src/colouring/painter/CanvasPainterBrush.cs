using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Colouring;

/// <summary>
/// A stamp in one size and one colour. Its shape is a picture or, when there is no picture, a disc. Setting the same values again costs
/// nothing.
/// </summary>
public sealed class CanvasPainterBrush
{
    /// <summary>The stamp in its size, but not yet in its colour.</summary>
    private Pixmap<Color32>? resized;

    /// <summary>The size of the picture or the disc, which gives the proportions of the stamp.</summary>
    private Vector2i shapeSize;

    public CanvasPainterBrush() { }
    public CanvasPainterBrush(Texture? texture, float size, Color32 color) => Set(texture, size, color);
    public CanvasPainterBrush(Pixmap<Color32>? pixmap, float size, Color32 color) => Set(pixmap, size, color);

    public Texture? BrushTexture { get; private set; }
    public Pixmap<Color32>? BrushPixmap { get; private set; }

    /// <summary>The longer side in canvas pixels.</summary>
    public float BrushSize { get; private set; }
    public Color32 BrushColor { get; private set; }

    /// <summary>The shape for <see cref="CanvasPainter_GPU"/>, which gives it the size and the colour while drawing.</summary>
    public Texture? CachedTexture { get; private set; }

    /// <summary>The stamp in its size and colour, for <see cref="PixmapPainter"/>.</summary>
    public Pixmap<Color32>? CachedPixmap { get; private set; }
    public SkipmapCache? CachedSkipmap { get; private set; }
    public float Width => BrushSize == 0 ? 0 : BrushSize / shapeSize.max * shapeSize.x;
    public float Height => BrushSize == 0 ? 0 : BrushSize / shapeSize.max * shapeSize.y;

    /// <summary>Returns false when nothing has changed. Size 0 means the size of the picture.</summary>
    public bool Set(Texture? texture, float size, Color32 color)
    {
        var pictureSize = texture ? Math.Max(texture.Width, texture.Height) : 0;
        return Set(texture, null, size > 0 ? size : pictureSize, color);
    }

    public bool Set(Pixmap<Color32>? pixmap, float size, Color32 color) =>
        Set(null, pixmap, size > 0 ? size : pixmap?.size.max ?? 0, color);

    public void Clear() => Set(null, null, 0, Color.White);

    private bool Set(Texture? texture, Pixmap<Color32>? pixmap, float size, Color32 color)
    {
        var sameShape = texture == BrushTexture && pixmap == BrushPixmap && size == BrushSize;
        if (sameShape && color == BrushColor) return false;
        // BrushTexture belongs to the caller. Any other CachedTexture was made by Reshape, and is destroyed here.
        if (!sameShape && CachedTexture != BrushTexture) EngineObject.Destroy(CachedTexture);
        BrushTexture = texture;
        BrushPixmap = pixmap;
        BrushSize = size;
        BrushColor = color;
        if (!sameShape) Reshape();
        Bake();
        return true;
    }

    private void Reshape()
    {
        resized = null;
        CachedTexture = null;
        if (BrushSize == 0) return;
        var side = Math.Max(1, (int)MathF.Round(BrushSize));
        var picture = BrushTexture ? (Pixmap<Color32>)BrushTexture : BrushPixmap;
        resized = picture?.Resampled(side, side, keep_aspect: true) ?? PixmapPainter.CircleBrush(BrushSize, feather: 1);
        shapeSize = (picture ?? resized).size;
        // A brush is used in one scene only. RuntimeAssets destroys the marked texture when this scene ends.
        CachedTexture = BrushTexture ? BrushTexture : RuntimeAssets.MarkGC(resized.ToTexture(mipmap: false));
    }

    private void Bake()
    {
        CachedPixmap = resized?.Convert(pixel => pixel.Multiply(BrushColor));
        // A skipmap leaves out the pixels that the previous stamp has covered already. With rX: 1 and rY: 1, there are skipmaps only for
        // stamps that lie at most one pixel beside the previous stamp. All other stamps are painted whole.
        CachedSkipmap = CachedPixmap == null ? null : new(CachedPixmap, rX: 1, rY: 1);
    }
}
