using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>One group of a drawing, drawn alone. All places are in file units, y down.</summary>
internal sealed class SvgPart(SvgNode node, SKMatrix outer, Vector2? pivot, SKRect? frame = null, SvgPart[]? covers = null)
{
    private const int PixelsPerBand = 200_000;

    private readonly Lazy<SKRect> box = new(() => frame ?? WithEdge(node.Box(outer)));

    public Rect Box => new(box.Value.Left, box.Value.Top, box.Value.Width, box.Value.Height);
    public Vector2 Pivot => pivot ?? Box.Center;

    /// <summary>Returns the same part in the same box, with all places erased that the other parts cover.</summary>
    public SvgPart Without(SvgPart[] others) => new(node, outer, pivot, box.Value, others);

    /// <summary>The pixels have straight alpha, and row 0 is at the bottom.</summary>
    public unsafe Color32[] Draw(int width, int height)
    {
        var pixels = new Color32[width * height];
        fixed (Color32* p = pixels) DrawBands((nint)p, width, height, straight: true);
        return pixels;
    }

    /// <summary>The pixels are premultiplied and lie in native memory, which can be given back right after the upload.</summary>
    public SKBitmap DrawForGpu(int width, int height)
    {
        var bitmap = new SKBitmap(Format(width, height));
        DrawBands(bitmap.GetPixels(), width, height, straight: false);
        return bitmap;
    }

    private static SKImageInfo Format(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);

    /// <summary>Draws the picture in horizontal bands. A large picture has several bands, which are drawn on different threads.</summary>
    private void DrawBands(nint pixels, int width, int height, bool straight)
    {
        var bands = Math.Clamp(width * height / PixelsPerBand, 1, Math.Min(height, Environment.ProcessorCount));
        if (bands == 1) DrawBand(0);
        else Parallel.For(0, bands, DrawBand);

        unsafe void DrawBand(int band)
        {
            var from = height * band / bands;
            var to = height * (band + 1) / bands;
            var first = (Color32*)pixels + from * width;
            using var surface = SKSurface.Create(Format(width, to - from), (nint)first, width * 4);
            var canvas = surface.Canvas;
            canvas.Clear();
            // Row 0 of the pixels is the bottom of the picture, so the picture is drawn upside down.
            canvas.Translate(0, height - from);
            canvas.Scale(width / box.Value.Width, -height / box.Value.Height);
            canvas.Translate(-box.Value.Left, -box.Value.Top);
            DrawOn(canvas);
            foreach (var cover in covers ?? []) cover.EraseFrom(canvas);
            if (straight) StraightAlpha.From(new(first, (to - from) * width), width);
        }
    }

    private void DrawOn(SKCanvas canvas)
    {
        canvas.Save();
        canvas.Concat(outer);
        node.Draw(canvas);
        canvas.Restore();
    }

    private void EraseFrom(SKCanvas canvas)
    {
        using var eraser = new SKPaint { BlendMode = SKBlendMode.DstOut };
        canvas.SaveLayer(eraser);
        DrawOn(canvas);
        canvas.Restore();
    }

    /// <summary>Adds a margin of one unit, so that soft edges are not cut off.</summary>
    private static SKRect WithEdge(SKRect box)
    {
        // A group without shapes is still a part of the file, and a part must have a size.
        if (box.IsEmpty) return SKRect.Create(1, 1);
        box.Inflate(1, 1);
        return box;
    }
}

/// <summary>A vector picture: the whole, and its parts by name.</summary>
internal sealed record SvgDrawing(SvgPart Whole, IReadOnlyDictionary<string, SvgPart> Parts);

internal static class StraightAlpha
{
    /// <summary>
    /// Turns premultiplied colours into straight ones. Fully transparent pixels are black at first. When the texture is drawn larger or
    /// smaller, that black would darken the edges, so each transparent pixel takes the colour of a neighbour.
    /// </summary>
    public static void From(Span<Color32> pixels, int width)
    {
        for (var i = 0; i < pixels.Length; i++)
        {
            var p = pixels[i];
            if (p.a == 255) continue;
            if (p.a > 0)
            {
                pixels[i] = new(Divide(p.r, p.a), Divide(p.g, p.a), Divide(p.b, p.a), p.a);
                continue;
            }
            var hasLeft = i % width > 0;
            if (hasLeft && HasColor(pixels[i - 1])) pixels[i] = Unseen(pixels[i - 1]);
            else if (i >= width && HasColor(pixels[i - width])) pixels[i] = Unseen(pixels[i - width]);
        }
        // Transparent pixels before the first coloured one still have no colour. This second pass, from the end, gives them one.
        for (var i = pixels.Length - 2; i >= 0; i--)
        {
            if (HasColor(pixels[i])) continue;
            var hasRight = (i + 1) % width > 0;
            if (hasRight && HasColor(pixels[i + 1])) pixels[i] = Unseen(pixels[i + 1]);
            else if (i + width < pixels.Length && HasColor(pixels[i + width])) pixels[i] = Unseen(pixels[i + width]);
        }
    }

    /// <summary>Divides a premultiplied colour value by its alpha. Adding half the alpha rounds the result to the nearest number.</summary>
    private static byte Divide(byte part, byte alpha) => (byte)Math.Min(255, (part * 255 + alpha / 2) / alpha);
    /// <summary>True for each visible pixel, and for each transparent pixel that has taken a colour.</summary>
    private static bool HasColor(Color32 c) => c.a > 0 || (c.r | c.g | c.b) != 0;

    /// <summary>
    /// The colour for a transparent pixel. Black becomes the darkest red, because (0, 0, 0, 0) is a pixel that has taken no colour yet.
    /// </summary>
    private static Color32 Unseen(Color32 c) => new(Math.Max(c.r, (byte)1), c.g, c.b, 0);
}
