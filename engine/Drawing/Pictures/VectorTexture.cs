using System.Runtime.InteropServices;
using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>
/// The texture of a vector picture. In memory it has the file's own size; the GPU gets it as dense as the window shows it,
/// drawn on worker threads, and anew when the window changes.
/// </summary>
internal sealed class VectorTexture : Texture
{
    private const int LargestSide = 8192, LargestArea = 1 << 25;

    /// <summary>A picture that is shown larger still is drawn no finer.</summary>
    private const float LargestScale = 4;

    private readonly SvgPart part;
    private Lazy<SKBitmap>? drawing;
    private float shownScale = 1;
    private bool overwritten;

    public VectorTexture(SvgPart part, string name) : base((int)MathF.Ceiling(part.Box.width), (int)MathF.Ceiling(part.Box.height), name)
    {
        this.part = part;
        UnitSize = part.Box.Size;
        PictureDensity.Watch(this);
    }

    /// <summary>This is true while a drawing, finished or under way, waits for the GPU.</summary>
    public bool HasDrawing => drawing != null && !overwritten;

    /// <summary>The drawing, once it is done.</summary>
    public SKBitmap? Drawn => drawing is { IsValueCreated: true } ? drawing.Value : null;

    /// <summary>Starts drawing the picture for display at this world scale.</summary>
    public void Prepare(float scale)
    {
        // Without mip maps, a picture that is shown far smaller than it was drawn would flicker.
        if (scale is > 0 and < 0.7f) MipMaps = true;
        scale = MathF.Min(scale, LargestScale);
        if (scale > shownScale * 1.3f)
        {
            shownScale = scale;
            Redraw();
        }
        if (GraphicsDevice.Attached && Gpu == null && drawing == null && !overwritten) Begin();
    }

    /// <summary>Redraws in place: users only see sharper edges once it is done.</summary>
    public void Redraw()
    {
        if (overwritten) return;
        drawing = null;
        if (Gpu != null) Begin();
    }

    /// <summary>The texture's next use takes the new drawing, and waits for it if need be.</summary>
    public void ShowDrawing()
    {
        // A texture that is not on the GPU yet takes it anyway, and a needless change would have the outline traced again.
        if (drawing != null && Gpu != null) base.Changed();
    }

    /// <summary>Once code has written pixels, they replace the vector drawing.</summary>
    public override void Changed()
    {
        overwritten = true;
        base.Changed();
    }

    internal override void SendTo(GpuTexture gpu)
    {
        if (overwritten)
        {
            base.SendTo(gpu);
            return;
        }
        using var drawn = drawing?.Value ?? AtShownSize().Value;
        drawing = null;
        gpu.Take(MemoryMarshal.Cast<byte, Color32>(drawn.GetPixelSpan()), drawn.Width, drawn.Height, premultiplied: true);
    }

    protected override Color32[] FirstPixels() => part.Draw(Width, Height);

    /// <summary>A worker draws the picture. A frame that needs it before a worker is free draws it itself.</summary>
    private void Begin()
    {
        var job = AtShownSize();
        drawing = job;
        Task.Run(() => job.Value);
        PictureUploads.Add(this);
    }

    private Lazy<SKBitmap> AtShownSize()
    {
        var density = PictureDensity.PixelsPerUnit * shownScale;
        var size = part.Box.Size;
        density = MathF.Min(density, LargestSide / MathF.Max(size.x, size.y));
        density = MathF.Min(density, MathF.Sqrt(LargestArea / (size.x * size.y)));
        var width = Math.Max(1, (int)MathF.Ceiling(size.x * density));
        var height = Math.Max(1, (int)MathF.Ceiling(size.y * density));
        return new(() => part.DrawForGpu(width, height));
    }
}
