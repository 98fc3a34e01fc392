using Silk.NET.OpenGL;

namespace Kelvo.Engine;

/// <summary>Binds the framebuffer to draw into. A framebuffer and a viewport that are still bound are not set again.</summary>
internal static class Targets
{
    private const uint Unknown = uint.MaxValue;

    private static uint framebuffer = Unknown;
    private static Rect viewport;

    public static void Bind(RenderTexture? texture, Rect? part = null)
    {
        var target = texture is { Alive: true } ? texture : GraphicsDevice.Frame;
        var id = GpuTexture.Of(target).Framebuffer;
        if (framebuffer != id) GraphicsDevice.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, id);
        framebuffer = id;
        var area = part ?? new(0, 0, target.Width, target.Height);
        if (viewport == area) return;
        viewport = area;
        GraphicsDevice.Gl.Viewport((int)area.x, (int)area.y, (uint)Math.Max(0, area.width), (uint)Math.Max(0, area.height));
    }

    /// <summary>Copies all colours of one target into another of the same size.</summary>
    public static void Blit(RenderTexture from, RenderTexture to)
    {
        var source = GpuTexture.Of(from);
        // Cameras may have drawn with several samples for each pixel. Settle merges the samples into the framebuffer Plain.
        source.Settle();
        Blit(source.Plain, GpuTexture.Of(to).Framebuffer, from.Width, from.Height);
        Forget();
    }

    /// <summary>Copies the finished picture into the window, between its bars.</summary>
    public static void Show(RenderTexture picture, Letterbox box)
    {
        var source = GpuTexture.Of(picture);
        // The samples of a pixel can only be merged into a target of the same format, and the window may have another format. So Settle
        // merges them first, and the result is then copied into the window.
        source.Settle();
        GraphicsDevice.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        if (box.HasBars) GpuState.Clear(new(0, 0, box.WindowWidth, box.WindowHeight), Letterbox.BarColor, depthToo: false);
        Blit(source.Plain, 0, picture.Width, picture.Height, box.Left, box.Bottom);
        Forget();
    }

    public static void Blit(uint from, uint to, int width, int height, int x = 0, int y = 0)
    {
        var gl = GraphicsDevice.Gl;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to);
        gl.BlitFramebuffer(0, 0, width, height, x, y, x + width, y + height,
            ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    /// <summary>Makes OpenGL read the next pixels from this texture, or from the frame.</summary>
    public static void BindForReading(RenderTexture? texture)
    {
        var source = texture is { Alive: true } ? texture : GraphicsDevice.Frame;
        var gpu = GpuTexture.Of(source);
        gpu.Settle();
        GraphicsDevice.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, gpu.Plain);
        Forget();
    }

    /// <summary>
    /// Binds the remembered framebuffer again. Code that binds another framebuffer in the middle of a drawing must call this afterwards, so
    /// that the drawing can go on.
    /// </summary>
    public static void Restore()
    {
        if (framebuffer != Unknown) GraphicsDevice.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
    }

    /// <summary>
    /// Forgets what is bound, so that the next <see cref="Bind"/> sets everything. Code that binds another framebuffer outside a drawing
    /// must call this afterwards.
    /// </summary>
    public static void Forget()
    {
        framebuffer = Unknown;
        viewport = new(-1, -1, -1, -1);
    }
}
