using Silk.NET.OpenGL;

namespace Kelvo.Engine;

/// <summary>The GPU's copy of a texture. For a render texture it also has the framebuffer through which cameras draw into it.</summary>
internal sealed class GpuTexture
{
    private readonly int generation = GraphicsDevice.Generation;
    private int pixelVersion = -1, settingsVersion = -1, width, height;
    private uint id, framebuffer, depth;
    private bool hasMipMaps;

    /// <summary>
    /// With multisampling, cameras draw into this framebuffer, and <see cref="Settle"/> copies the result into the texture.
    /// </summary>
    private uint smoothFramebuffer, smoothColor;

    ~GpuTexture() => Release();

    public uint Id => id;

    /// <summary>The framebuffer to draw into.</summary>
    public uint Framebuffer => smoothFramebuffer != 0 ? smoothFramebuffer : framebuffer;

    /// <summary>The framebuffer to read from. It belongs to the texture itself, without multisampling.</summary>
    public uint Plain => framebuffer;

    /// <summary>This is true when the colours are stored multiplied by their alpha.</summary>
    public bool Premultiplied { get; private set; }

    /// <summary>Returns the GPU's copy, and first brings it up to date if pixels or settings have changed.</summary>
    public static GpuTexture Of(Texture texture)
    {
        var gpu = texture.Gpu;
        if (gpu == null || gpu.generation != GraphicsDevice.Generation)
        {
            gpu = new();
            texture.Gpu = gpu;
        }
        if (gpu.pixelVersion != texture.PixelVersion) gpu.Upload(texture);
        if (gpu.settingsVersion != texture.SettingsVersion) gpu.ApplySettings(texture);
        if (WantsMipMaps(texture) && !gpu.hasMipMaps) gpu.MakeMipMaps();
        return gpu;
    }

    /// <summary>A render texture gets no mipmaps, because they would have to be made again after every drawing.</summary>
    private static bool WantsMipMaps(Texture texture) => texture.MipMaps && texture is not RenderTexture;

    /// <summary>Must be called before the texture is read: copies what was drawn with multisampling into the texture itself.</summary>
    public void Settle()
    {
        if (smoothFramebuffer == 0) return;
        Targets.Blit(smoothFramebuffer, framebuffer, width, height);
        Targets.Restore();
    }

    /// <summary>Frees everything on the GPU. Nobody may use this object afterwards.</summary>
    public void Release()
    {
        GraphicsDevice.Discard(GraphicsDevice.Trash.Framebuffer, smoothFramebuffer, generation);
        GraphicsDevice.Discard(GraphicsDevice.Trash.Renderbuffer, smoothColor, generation);
        GraphicsDevice.Discard(GraphicsDevice.Trash.Texture, id, generation);
        GraphicsDevice.Discard(GraphicsDevice.Trash.Framebuffer, framebuffer, generation);
        GraphicsDevice.Discard(GraphicsDevice.Trash.Renderbuffer, depth, generation);
        GC.SuppressFinalize(this);
    }

    private void Upload(Texture texture)
    {
        pixelVersion = texture.PixelVersion;
        var gl = GraphicsDevice.Gl;
        var isNew = id == 0;
        if (isNew) id = gl.GenTexture();
        GpuState.BindForUpload(id);
        if (texture is RenderTexture target)
        {
            // The pixels come from cameras, so there is nothing to send.
            if (isNew) MakeTarget(gl, target);
            return;
        }
        texture.SendTo(this);
        hasMipMaps = false;
    }

    private void MakeMipMaps()
    {
        hasMipMaps = true;
        GpuState.BindForUpload(id);
        GraphicsDevice.Gl.GenerateMipmap(TextureTarget.Texture2D);
    }

    /// <summary>The texture calls this during an upload, to hand over its pixels. Row 0 is at the bottom.</summary>
    public unsafe void Take(ReadOnlySpan<Color32> pixels, int w, int h, bool premultiplied)
    {
        var gl = GraphicsDevice.Gl;
        Premultiplied = premultiplied;
        var sameSize = w == width && h == height;
        fixed (Color32* p = pixels)
        {
            if (sameSize)
                gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, 0, (uint)w, (uint)h, PixelFormat.Rgba, PixelType.UnsignedByte, p);
            else
                gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)w, (uint)h, 0, PixelFormat.Rgba,
                    PixelType.UnsignedByte, p);
        }
        width = w;
        height = h;
    }

    private unsafe void MakeTarget(GL gl, RenderTexture target)
    {
        Premultiplied = true;
        width = target.Width;
        height = target.Height;
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)width, (uint)height, 0, PixelFormat.Rgba,
            PixelType.UnsignedByte, null);
        framebuffer = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, id, 0);
        if (target.Samples > 0)
        {
            smoothFramebuffer = gl.GenFramebuffer();
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, smoothFramebuffer);
            smoothColor = AddBuffer(gl, InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0, target);
        }
        // The depth buffer goes to the framebuffer that was bound last, which is the one that cameras draw into.
        if (target.DepthBits > 0)
            depth = AddBuffer(gl, InternalFormat.Depth24Stencil8, FramebufferAttachment.DepthStencilAttachment, target);
        GpuState.Clear(new(0, 0, width, height), Color.Clear, target.DepthBits > 0);
        Targets.Restore();
    }

    private static uint AddBuffer(GL gl, InternalFormat format, FramebufferAttachment place, RenderTexture target)
    {
        var buffer = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
        gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)target.Samples, format, (uint)target.Width,
            (uint)target.Height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer);
        return buffer;
    }

    private void ApplySettings(Texture texture)
    {
        settingsVersion = texture.SettingsVersion;
        var gl = GraphicsDevice.Gl;
        GpuState.BindForUpload(id);
        var smooth = texture.Filter == TextureFilter.Bilinear;
        var whenEnlarged = smooth ? GLEnum.Linear : GLEnum.Nearest;
        var whenShrunk = whenEnlarged;
        if (WantsMipMaps(texture)) whenShrunk = smooth ? GLEnum.LinearMipmapLinear : GLEnum.NearestMipmapNearest;
        var wrap = (int)(texture.Wrap == TextureWrap.Repeat ? GLEnum.Repeat : GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)whenShrunk);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)whenEnlarged);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, wrap);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, wrap);
    }
}
