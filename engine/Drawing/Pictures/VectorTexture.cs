using System.Runtime.InteropServices;
using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>
/// The texture of a vector picture. Code that reads its pixels finds one pixel for each file unit. The GPU gets another drawing, with as
/// many pixels as the window shows. Worker threads make that drawing, and make it again when the window changes.
/// </summary>
internal sealed class VectorTexture : Texture
{
    private const int LargestSide = 8192, LargestArea = 1 << 25;

    /// <summary>A picture that is shown at a larger scale is drawn no finer than for this scale.</summary>
    private const float LargestScale = 4;

    private readonly SvgPart part;
    private Lazy<SKBitmap>? drawing;
    private float shownScale = 1;

    /// <summary>The <see cref="PictureDensity"/> at the latest drawing.</summary>
    private float drawnDensity;
    private bool overwritten;

    public VectorTexture(SvgPart part, string name) : base((int)MathF.Ceiling(part.Box.width), (int)MathF.Ceiling(part.Box.height), name)
    {
        this.part = part;
        UnitSize = part.Box.Size;
        PictureDensity.Watch(this);
    }

    /// <summary>True from the start of a drawing until the GPU has it.</summary>
    public bool AwaitsUpload => drawing != null && !overwritten;

    /// <summary>The finished drawing for the GPU; null while it is still being made.</summary>
    public SKBitmap? Drawn => drawing is { IsValueCreated: true } ? drawing.Value : null;

    /// <summary>Starts drawing the picture for display at this world scale.</summary>
    public void Prepare(float scale)
    {
        // Without mip maps, a picture that is shown far smaller than it was drawn would flicker.
        if (scale is > 0 and < 0.7f) MipMaps = true;
        scale = MathF.Min(scale, LargestScale);
        // A small growth is not worth a new drawing.
        if (scale > shownScale * 1.3f)
        {
            shownScale = scale;
            Redraw();
        }
        var hasNothingToShow = Gpu == null && drawing == null && !overwritten;
        if (hasNothingToShow && GraphicsDevice.Attached) Begin();
    }

    /// <summary>
    /// Draws the picture anew if the density has changed much since the latest drawing. Scenes differ a little, and a child who goes to and
    /// fro between two of them should not wait for the same pictures each time.
    /// </summary>
    public void FollowDensity()
    {
        var change = PictureDensity.PixelsPerUnit / drawnDensity;
        if (change is < 0.85f or > 1.15f) Redraw();
    }

    /// <summary>Makes the next frame show the new drawing, even if the frame must wait until it is done.</summary>
    public void ShowDrawing()
    {
        // A texture that is not on the GPU yet will get the new drawing anyway.
        if (drawing == null || Gpu == null) return;
        // The Changed of this class is only for code that has written pixels.
        base.Changed();
    }

    /// <summary>Code calls this after it has written pixels. From then on those pixels are shown instead of the vector drawing.</summary>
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

    /// <summary>
    /// Starts a drawing on a worker thread. A frame that needs it before a worker is free makes the drawing on its own thread.
    /// </summary>
    private void Begin()
    {
        var job = AtShownSize();
        drawing = job;
        Task.Run(() => job.Value);
        PictureUploads.Add(this);
    }

    /// <summary>Draws the picture anew for the GPU. The old drawing stays on the screen until the new one is done.</summary>
    private void Redraw()
    {
        if (overwritten) return;
        drawing = null;
        // If the texture is not on the GPU yet, Prepare or SendTo begins the next drawing.
        if (Gpu != null) Begin();
    }

    private Lazy<SKBitmap> AtShownSize()
    {
        drawnDensity = PictureDensity.PixelsPerUnit;
        var density = drawnDensity * shownScale;
        var size = part.Box.Size;
        density = MathF.Min(density, LargestSide / MathF.Max(size.x, size.y));
        density = MathF.Min(density, MathF.Sqrt(LargestArea / (size.x * size.y)));
        var width = Math.Max(1, (int)MathF.Ceiling(size.x * density));
        var height = Math.Max(1, (int)MathF.Ceiling(size.y * density));
        return new(() => part.DrawForGpu(width, height));
    }
}
