namespace Kelvo.Engine;

/// <summary>
/// The texture of a vector picture. In memory it has the file's own size; the graphics card gets it as dense as the window shows it,
/// drawn on worker threads, and anew when the window changes.
/// </summary>
internal sealed class VectorTexture : Texture
{
    private const int LargestSide = 8192;

    private readonly SvgPart part;
    private Task<CardPixels>? drawing;
    private float shownScale = 1;
    private bool written;

    public VectorTexture(SvgPart part, string name) : base((int)MathF.Ceiling(part.Box.width), (int)MathF.Ceiling(part.Box.height), name)
    {
        this.part = part;
        UnitSize = part.Box.Size;
        PictureDensity.Watch(this);
    }

    /// <summary>Starts drawing for somebody who shows it at this world scale.</summary>
    public void Prepare(float scale)
    {
        // Far smaller than drawn it would flicker, larger it would blur.
        if (scale is > 0 and < 0.7f) MipMaps = true;
        if (scale > shownScale * 1.3f)
        {
            shownScale = MathF.Min(scale, 4);
            if (Card != null || drawing != null) Redraw();
        }
        if (GraphicsDevice.Attached && Card == null && !written) drawing ??= Begin();
    }

    /// <summary>In place: who shows it notices nothing but sharper edges.</summary>
    public void Redraw()
    {
        if (written) return;
        drawing = null;
        if (Card == null) return;
        drawing = Begin();
        base.Changed();
    }

    /// <summary>Once code writes pixels, these count.</summary>
    public override void Changed()
    {
        written = true;
        base.Changed();
    }

    internal override CardPixels ForCard()
    {
        if (written) return base.ForCard();
        var pixels = (drawing ?? Begin()).GetAwaiter().GetResult();
        drawing = null;
        return pixels;
    }

    protected override Color32[] FirstPixels() => part.Draw(Width, Height);

    private Task<CardPixels> Begin()
    {
        var density = PictureDensity.PixelsPerUnit * shownScale;
        var size = part.Box.Size;
        density = MathF.Min(density, LargestSide / MathF.Max(size.x, size.y));
        int width = Math.Max(1, (int)MathF.Ceiling(size.x * density)), height = Math.Max(1, (int)MathF.Ceiling(size.y * density));
        return Task.Run(() => new CardPixels(part.Draw(width, height, premultiplied: true), width, height, Premultiplied: true));
    }
}

/// <summary>How many pixels the window has for one world unit, and who must be drawn anew when that changes.</summary>
internal static class PictureDensity
{
    /// <summary>The height of the usual view in world units.</summary>
    private const float ViewHeight = 1536;
    private const int FramesToSettle = 10;

    private static readonly List<WeakReference<VectorTexture>> Textures = [];
    private static int height, settled;

    static PictureDensity()
    {
        DrawingStep.Layout += Check;
        Statics.OnReset(() =>
        {
            lock (Textures) Textures.Clear();
            DrawingStep.Layout += Check;
        });
    }

    public static float PixelsPerUnit => Math.Max(GraphicsDevice.Height, 200) / ViewHeight;

    public static void Watch(VectorTexture texture)
    {
        lock (Textures) Textures.Add(new(texture));
    }

    /// <summary>While the window is being dragged larger nothing is redrawn.</summary>
    private static void Check()
    {
        if (height == 0) height = GraphicsDevice.Height;
        if (height == GraphicsDevice.Height || ++settled < FramesToSettle) return;
        (height, settled) = (GraphicsDevice.Height, 0);
        lock (Textures)
        {
            Textures.RemoveAll(t => !t.TryGetTarget(out var texture) || !texture.Alive);
            foreach (var t in Textures)
                if (t.TryGetTarget(out var texture)) texture.Redraw();
        }
    }
}
