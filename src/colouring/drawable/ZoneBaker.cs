using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Colouring;

/// <summary>Cuts four distance fields at their edges, and colours the result with the four colours of a zone material.</summary>
internal sealed class ZoneBaker
{
    private readonly Color32 fill, area, contour, dashes;
    private readonly int steepness, rampWidth;
    private readonly (int r, int g, int b, int a) levels;
    private readonly float dashRatio;
    private readonly Vector2i size;

    public ZoneBaker(ContourAnalyzisSettings settings, Material? colors, Vector2 risePerPicture, Vector2i size)
    {
        Color32 Of(string name) => colors ? colors.GetColor(name) : default;
        fill = Of("_ColorR");
        area = Of("_ColorG");
        contour = Of("_ColorB");
        dashes = Of("_ColorA");
        var risePerDiagonal = RisePerDiagonal(risePerPicture, size);
        var offset = settings.BakeCutoffLevelOffset;

        // A field has half its highest value at the edge, and lower values outside.
        int Level(float shift) => (int)((0.5f - risePerDiagonal * shift) * 255);
        levels = (Level(offset.x), Level(offset.y), Level(offset.z), Level(offset.w));

        // An edge is two diagonals of a pixel wide. Across it, the mask rises by its whole range, and the field by a part of its range.
        float maskRise = 1, fieldRise = 2 * risePerDiagonal;
        // Inside the edge, a field rises by only half its range. So the mask must rise at least twice as fast. Otherwise small pictures
        // would stay half transparent.
        steepness = (int)MathF.Round(Math.Clamp(maskRise / fieldRise, 2, 255));
        rampWidth = 255 / steepness;
        dashRatio = settings.DashContourRatio;
        this.size = size;
    }

    /// <summary>Returns by how much a distance field rises along one pixel's diagonal, as a share of its highest value.</summary>
    /// <param name="risePerPicture">By how much the field, which goes up to 255, rises along the picture's whole width and height.</param>
    public static float RisePerDiagonal(Vector2 risePerPicture, Vector2i pixels)
    {
        var risePerPixel = risePerPicture.Div(pixels);
        return risePerPixel.Magnitude / 255;
    }

    public (Pixmap<Color32> mask, Pixmap<Color32> zone) Bake(Pixmap<Color32> fields, bool withZone)
    {
        if (fields.size != size) fields = fields.Resampled(size.x, size.y, keep_aspect: false);
        Pixmap<Color32> mask = new(size.x, size.y), zone = new(size.x, size.y);
        for (var i = 0; i < mask.count; i++)
        {
            // Away from the edges, most pixels are equal to their left neighbours, so the neighbour's result is used again.
            var same = i > 0 && fields.pixels[i] == fields.pixels[i - 1];
            mask.pixels[i] = same ? mask.pixels[i - 1] : Mask(fields.pixels[i]);
            if (withZone) zone.pixels[i] = same ? zone.pixels[i - 1] : Zone(mask.pixels[i]);
        }
        return (mask, zone);
    }

    /// <summary>Goes from x to y while t goes from 0 to 255. Adding 255 and shifting by 8 bits replaces a slow division by 255.</summary>
    private static byte Mix(int x, int y, int t) => (byte)(((255 - t) * x + t * y + 255) >> 8);

    private static Color32 Mix(Color32 x, Color32 y, int t) => new(Mix(x.r, y.r, t), Mix(x.g, y.g, t), Mix(x.b, y.b, t), Mix(x.a, y.a, t));

    private Color32 Mask(Color32 d)
    {
        // A positive ratio moves the edges of the dashes towards the edges of the contour. A negative ratio moves them away.
        var dashField = (int)(d.a + dashRatio * (d.b - d.a));
        return new(Ramp(d.r, levels.r), Ramp(d.g, levels.g), Ramp(d.b, levels.b), Ramp(dashField, levels.a));
    }

    private byte Ramp(int value, int level)
    {
        if (value <= level) return 0;
        return (byte)(value < level + rampWidth ? (value - level) * steepness : 255);
    }

    private Color32 Zone(Color32 mask)
    {
        // A layer with a transparent colour is left out.
        var r = fill.a != 0 ? mask.r : 0;
        var g = area.a != 0 ? mask.g : 0;
        var b = contour.a != 0 ? mask.b : 0;
        var a = dashes.a != 0 ? mask.a : 0;
        // The dashes and the contour lie on the fill or on the area, whichever has the stronger mask.
        var ground = r >= g ? fill : area;
        // Away from their edges, the dashes and the contour are opaque, whatever alpha their colour has, for old scenes.
        if (a == 255) return dashes with { a = 255 };
        if (a > 0)
        {
            // The dashes lie on the contour. The contour's mask tells how much of the contour is seen here, so it replaces the alpha.
            var contourHere = contour with { a = (byte)b };
            var line = Mix(contourHere, dashes, a);
            // The alpha of the line tells how much the line hides of what is under it.
            return line.a == 255 ? line : Mix(ground, line, line.a);
        }
        if (b > 0) return b == 255 ? contour with { a = 255 } : Mix(ground, contour, b);

        // Without dashes and contour, the fill always covers the area. Only the area fades out at its edge.
        return r > 0 ? fill : area with { a = (byte)((g * area.a + 255) >> 8) };
    }
}
