using Silk.NET.OpenGL;

namespace Kelvo.Engine;

/// <summary>Which framebuffer and which part of it is drawn into.</summary>
internal static class Targets
{
    private static uint framebuffer = uint.MaxValue;
    private static Rect viewport;

    public static void Bind(RenderTexture? texture, Rect? part = null)
    {
        var target = texture is { Alive: true } ? texture : GraphicsDevice.Frame;
        var id = GpuTexture.Of(target).Framebuffer;
        if (framebuffer != id) GraphicsDevice.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer = id);
        var area = part ?? new(0, 0, target.Width, target.Height);
        if (viewport == area) return;
        viewport = area;
        GraphicsDevice.Gl.Viewport((int)area.x, (int)area.y, (uint)Math.Max(0, area.width), (uint)Math.Max(0, area.height));
    }

    /// <summary>All colours of one target into another of the same size; no target is the window.</summary>
    public static void Blit(RenderTexture from, RenderTexture? to)
    {
        var source = GpuTexture.Of(from);
        // In two steps: samples may only be merged into a target of the same format, which a window need not have.
        source.Settle();
        Blit(source.Plain, to == null ? 0 : GpuTexture.Of(to).Framebuffer, from.Width, from.Height);
        Forget();
    }

    public static void Blit(uint from, uint to, int width, int height)
    {
        var gl = GraphicsDevice.Gl;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to);
        gl.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    /// <summary>The next pixels are read from here.</summary>
    public static void BindForReading(RenderTexture? texture)
    {
        var gpu = GpuTexture.Of(texture is { Alive: true } ? texture : GraphicsDevice.Frame);
        gpu.Settle();
        GraphicsDevice.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, gpu.Plain);
        Forget();
    }

    /// <summary>After a new framebuffer was set up in the middle of drawing.</summary>
    public static void Restore()
    {
        if (framebuffer != uint.MaxValue) GraphicsDevice.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
    }

    public static void Forget() => (framebuffer, viewport) = (uint.MaxValue, new(-1, -1, -1, -1));
}
