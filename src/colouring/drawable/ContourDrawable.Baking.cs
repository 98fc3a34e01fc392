using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Colouring;

// This part turns the picture's distance fields into a mask and a coloured zone, which are as large as the painting.
public sealed partial class ContourDrawable
{
    /// <summary>While this is off, the zone is baked fully transparent.</summary>
    public static bool BakeDottedLine = true;

    private Texture? bakedMaskTexture, bakedZoneTexture;
    private Pixmap<Color32>? unbakedMask;

    public bool BakeIsPossible => HasSettings && !deriv_info.UseSource && deriv_info.GenerateDistanceFields && Settings.BakeDistanceFields;

    /// <summary>
    /// Green marks what the child can paint, and red marks what gets a fill after the painting. Blue marks the contour, and alpha marks the
    /// contour's dashes.
    /// </summary>
    public Pixmap<Color32>? BakedMaskPixmap { get; private set; }

    private static TextureFilter PaintingFilter => ContourAnalyzisSettings.Instance?.PaintingFilterMode ?? TextureFilter.Bilinear;

    /// <summary>
    /// Cuts the paint when it is taken over from the tiles. While the child paints, the tiles' shader cuts it, whether the picture is baked
    /// or not.
    /// </summary>
    private Pixmap<Color32>? PaintMask => BakeIsPossible ? BakedMaskPixmap : unbakedMask ??= NewUnbakedMask();

    public Texture? BakedMaskTexture
    {
        get
        {
            if (!bakedMaskTexture) BakeTextures();
            return bakedMaskTexture;
        }
    }

    public Texture? BakedZoneTexture
    {
        get
        {
            if (!bakedZoneTexture) BakeTextures();
            return bakedZoneTexture;
        }
    }

    /// <summary>All results are null if the scene has no settings. The name has no effect.</summary>
    public static void BakeTextures(string name, Vector2i tex_size, Texture deriv_tex, Vector2 MaskDFSize, Material? ZoneMaterial,
        out Pixmap<Color32>? mask, out Dictionary<Vector2i, bool>? allowed_tiles, out Texture? mask_texture, out Texture? zone_texture)
    {
        mask = null;
        allowed_tiles = null;
        mask_texture = null;
        zone_texture = null;
        if (ContourAnalyzisSettings.Instance is not { } settings) return;
        var baker = new ZoneBaker(settings, ZoneMaterial ? ZoneMaterial : settings.DrawingZoneMaterial, MaskDFSize, tex_size);
        (mask, var zone) = baker.Bake((Pixmap<Color32>)deriv_tex, BakeDottedLine);
        allowed_tiles = TilesOver(tex_size, settings.UsableTileSize);
        mask_texture = MakeBakedTex(mask, mipmap: false, readable: false);
        zone_texture = MakeBakedTex(zone, mipmap: false, readable: false);
    }

    public static Texture MakeBakedTex(Pixmap<Color32> pixmap, bool mipmap, bool readable) => Adopt(pixmap.ToTexture(mipmap), readable);

    public static Texture MakeBakedTex(int w, int h, byte[] rgba, bool mipmap, bool readable)
    {
        var pixmap = new Pixmap<Color32>(w, h);
        pixmap.FromBytes(rgba, TextureFormat.RGBA32);
        return MakeBakedTex(pixmap, mipmap, readable);
    }

    public void BakeTextures()
    {
        if (bakedMaskTexture && bakedZoneTexture || !HasSettings) return;
        if (PreparedFor(PaintingTextureSize) is { MaskTexture: { } maskTexture, ZoneTexture: { } zoneTexture } prepared)
        {
            BakedMaskPixmap = prepared.Mask;
            bakedMaskTexture = Adopt(maskTexture, readable: false);
            bakedZoneTexture = Adopt(zoneTexture, readable: false);
            // The picture owns the textures now, so the preparation must not destroy them.
            prepared.MaskTexture = null;
            prepared.ZoneTexture = null;
        }
        else
        {
            BakeTextures(SceneObject.Name, PaintingTextureSize, deriv_info.DstMat!.MainTexture ?? Texture.White, deriv_info.MaskDFSize,
                ZoneMaterial, out var mask, out _, out bakedMaskTexture, out bakedZoneTexture);
            BakedMaskPixmap = mask;
        }
        // A loaded painting may have another TileSize than the settings. The allowed tiles from the static BakeTextures would not fit it.
        AllowedTiles = TilesOver(BakedMaskPixmap!.size, TileSize);
    }

    /// <summary>Bakes the textures, resets the picture, and returns the number of baked pixels.</summary>
    public int BakingPerformanceTest()
    {
        BakeTextures();
        var pixels = BakedMaskPixmap?.count ?? 0;
        ResetDrawable();
        return pixels;
    }

    private Pixmap<Color32>? NewUnbakedMask()
    {
        if (deriv_info.DstMat?.MainTexture is not { Readable: true } texture) return null;
        var picture = (Pixmap<Color32>)texture;
        var size = PaintingTextureSize;
        if (!deriv_info.GenerateDistanceFields) return picture.Resampled(size.x, size.y, keep_aspect: false);
        return new ZoneBaker(Settings, ZoneMaterial, deriv_info.MaskDFSize, size).Bake(picture, withZone: false).mask;
    }

    private static Texture Adopt(Texture texture, bool readable)
    {
        RuntimeAssets.MarkGC(texture);
        texture.Filter = PaintingFilter;
        if (!readable) texture.GiveUpMemoryCopy();
        return texture;
    }

    /// <summary>Allows every tile of the painting. The painter makes no other tiles, so nobody can paint beyond the painting.</summary>
    private static Dictionary<Vector2i, bool> TilesOver(Vector2i painting, int tileSize)
    {
        var count = TileCounts(painting, tileSize);
        var tiles = new Dictionary<Vector2i, bool>();
        for (var y = 0; y < count.y; y++)
            for (var x = 0; x < count.x; x++)
                tiles[new(x, y)] = true;
        return tiles;
    }
}
