using System.Runtime.InteropServices;
using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>
/// The texture of a vector picture. In memory it has the file's own size; the GPU gets it as dense as the window shows it,
/// drawn on worker threads, and anew when the window changes.
/// </summary>
internal sealed class VectorTexture : Texture
{
    private const int LargestSide = 8192;

    private readonly SvgPart part;
    private Task<SKBitmap>? drawing;
    private float shownScale = 1;
    private bool written;

    public VectorTexture(SvgPart part, string name) : base((int)MathF.Ceiling(part.Box.width), (int)MathF.Ceiling(part.Box.height), name)
    {
        this.part = part;
        UnitSize = part.Box.Size;
        PictureDensity.Watch(this);
    }

    /// <summary>Starts drawing the picture for display at this world scale.</summary>
    public void Prepare(float scale)
    {
        // Far smaller than drawn it would flicker, larger it would blur.
        if (scale is > 0 and < 0.7f) MipMaps = true;
        if (scale > shownScale * 1.3f)
        {
            shownScale = MathF.Min(scale, 4);
            if (Gpu != null || drawing != null) Redraw();
        }
        if (GraphicsDevice.Attached && Gpu == null && !written) drawing ??= Begin();
    }

    /// <summary>Redraws in place: users only see sharper edges once it is done.</summary>
    public void Redraw()
    {
        if (written) return;
        drawing = null;
        if (Gpu == null) return;
        drawing = Begin();
        PictureDensity.AwaitDrawing(this);
    }

    /// <summary>False while it is still being drawn.</summary>
    public bool ShowsDrawn()
    {
        if (drawing is { IsCompleted: false }) return false;
        ShowDrawing();
        return true;
    }

    /// <summary>Its next use takes what is being drawn, and waits for that if need be.</summary>
    public void ShowDrawing()
    {
        if (drawing != null) base.Changed();
    }

    /// <summary>Once code has written pixels, they replace the vector drawing.</summary>
    public override void Changed()
    {
        written = true;
        base.Changed();
    }

    internal override void SendTo(GpuTexture gpu)
    {
        if (written)
        {
            base.SendTo(gpu);
            return;
        }
        using var drawn = (drawing ?? Begin()).GetAwaiter().GetResult();
        drawing = null;
        gpu.Take(MemoryMarshal.Cast<byte, Color32>(drawn.GetPixelSpan()), drawn.Width, drawn.Height, premultiplied: true);
    }

    protected override Color32[] FirstPixels() => part.Draw(Width, Height);

    private Task<SKBitmap> Begin()
    {
        var density = PictureDensity.PixelsPerUnit * shownScale;
        var size = part.Box.Size;
        density = MathF.Min(density, LargestSide / MathF.Max(size.x, size.y));
        int width = Math.Max(1, (int)MathF.Ceiling(size.x * density)), height = Math.Max(1, (int)MathF.Ceiling(size.y * density));
        return Task.Run(() => part.DrawForGpu(width, height));
    }
}
