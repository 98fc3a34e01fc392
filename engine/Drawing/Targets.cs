using Silk.NET.OpenGL;

namespace Kelvo.Engine;

/// <summary>Knows which framebuffer, and which part of it, is drawn into.</summary>
internal static class Targets
{
    private static uint framebuffer = uint.MaxValue;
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
        source.Settle();
        Blit(source.Plain, GpuTexture.Of(to).Framebuffer, from.Width, from.Height);
        Forget();
    }

    /// <summary>Copies the finished picture into the window, between its bars.</summary>
    public static void Show(RenderTexture picture, Letterbox box)
    {
        var source = GpuTexture.Of(picture);
        // The picture goes in two steps: samples may only be merged into a target of the same format, which a window need not have.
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

    /// <summary>The next pixels are read from here.</summary>
    public static void BindForReading(RenderTexture? texture)
    {
        var source = texture is { Alive: true } ? texture : GraphicsDevice.Frame;
        var gpu = GpuTexture.Of(source);
        gpu.Settle();
        GraphicsDevice.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, gpu.Plain);
        Forget();
    }

    /// <summary>Call it after a new framebuffer was set up in the middle of drawing.</summary>
    public static void Restore()
    {
        if (framebuffer != uint.MaxValue) GraphicsDevice.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
    }

    public static void Forget()
    {
        framebuffer = uint.MaxValue;
        viewport = new(-1, -1, -1, -1);
    }
}
