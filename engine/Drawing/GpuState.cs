using Silk.NET.OpenGL;

namespace Kelvo.Engine;

internal enum Stencil : byte { Off, Write, Inside, Outside }

/// <summary>Remembers the state of the OpenGL context, so that no value is set twice.</summary>
internal static class GpuState
{
    /// <summary>The texture unit through which shaders read the matrices and material values of the <see cref="DrawQueue"/>.</summary>
    public const int ValuesUnit = 15;

    /// <summary>The texture unit for uploads and settings. The textures of materials use the units below it.</summary>
    public const int UploadUnit = 14;

    /// <summary>No OpenGL object has this id, so the next object is bound in any case.</summary>
    private const uint Unknown = uint.MaxValue;

    private static readonly uint[] Textures = new uint[UploadUnit];
    private static GL gl = null!;
    private static uint program, vertexArray;
    private static Blend blend;
    private static bool depth;
    private static Stencil stencil;
    private static Rect? scissor;

    public static void Begin(GL context)
    {
        gl = context;
        Reset();
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        gl.DepthFunc(DepthFunction.Less);
    }

    /// <summary>Must be called after other code has used the same context.</summary>
    public static void Reset()
    {
        Array.Fill(Textures, Unknown);
        program = Unknown;
        vertexArray = Unknown;
        gl.Disable(EnableCap.CullFace);
        gl.Enable(EnableCap.Blend);
        // The Set methods do nothing when the new value equals the remembered one, so each field gets a different value first.
        blend = Blend.Opaque;
        SetBlend(Blend.Alpha);
        depth = true;
        SetDepth(false);
        stencil = Stencil.Inside;
        SetStencil(Stencil.Off);
        scissor = default(Rect);
        SetScissor(null);
    }

    public static void Use(uint id)
    {
        if (program == id) return;
        program = id;
        gl.UseProgram(id);
    }

    public static void BindVertexArray(uint id)
    {
        if (vertexArray == id) return;
        vertexArray = id;
        gl.BindVertexArray(id);
    }

    public static void BindTexture(int unit, uint id)
    {
        if (Textures[unit] == id) return;
        Textures[unit] = id;
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(TextureTarget.Texture2D, id);
    }

    /// <summary>Binds a texture for uploads and settings without disturbing the shaders' bindings.</summary>
    public static void BindForUpload(uint id)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + UploadUnit);
        gl.BindTexture(TextureTarget.Texture2D, id);
    }

    public static void Forget(uint texture)
    {
        for (var i = 0; i < Textures.Length; i++)
            if (Textures[i] == texture) Textures[i] = Unknown;
    }

    /// <summary>
    /// The shaders give colours that are already multiplied by their alpha. Do not call this while <see cref="Stencil.Write"/> is set,
    /// because it switches the colours on again.
    /// </summary>
    public static void SetBlend(Blend next)
    {
        if (blend == next) return;
        blend = next;
        SetColorMask();
        var colors = next == Blend.Darken ? BlendEquationModeEXT.Min : BlendEquationModeEXT.FuncAdd;
        var alpha = next == Blend.AlphaMax ? BlendEquationModeEXT.Max : BlendEquationModeEXT.FuncAdd;
        gl.BlendEquationSeparate(colors, alpha);
        switch (next)
        {
            case Blend.Opaque or Blend.AlphaOnly: gl.BlendFunc(BlendingFactor.One, BlendingFactor.Zero); break;
            case Blend.Erase: gl.BlendFunc(BlendingFactor.Zero, BlendingFactor.OneMinusSrcAlpha); break;
            case Blend.ByTargetAlpha: gl.BlendFunc(BlendingFactor.DstAlpha, BlendingFactor.OneMinusDstAlpha); break;
            default: gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha); break;
        }
    }

    /// <summary>While this is on, drawing writes depth and covers only what lies farther away.</summary>
    public static void SetDepth(bool on)
    {
        if (depth == on) return;
        depth = on;
        if (on) gl.Enable(EnableCap.DepthTest);
        else gl.Disable(EnableCap.DepthTest);
        gl.DepthMask(on);
    }

    public static void SetStencil(Stencil next)
    {
        if (stencil == next) return;
        // Stencil.Write had switched all colours off.
        if (stencil == Stencil.Write) SetColorMask();
        stencil = next;
        if (next == Stencil.Off)
        {
            gl.Disable(EnableCap.StencilTest);
            return;
        }
        gl.Enable(EnableCap.StencilTest);
        var test = next switch
        {
            Stencil.Write => StencilFunction.Always,
            Stencil.Inside => StencilFunction.Equal,
            _ => StencilFunction.Notequal,
        };
        // Masks write a 1 where they are drawn, and the other renderers look for it.
        gl.StencilFunc(test, 1, 0xff);
        var whereDrawn = next == Stencil.Write ? StencilOp.Replace : StencilOp.Keep;
        gl.StencilOp(StencilOp.Keep, StencilOp.Keep, whereDrawn);
        if (next == Stencil.Write) gl.ColorMask(false, false, false, false);
    }

    /// <summary>Nothing is drawn outside of the area. With null everything is drawn.</summary>
    public static void SetScissor(Rect? area)
    {
        if (scissor == area) return;
        scissor = area;
        if (area is not { } inside)
        {
            gl.Disable(EnableCap.ScissorTest);
            return;
        }
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor((int)inside.x, (int)inside.y, (uint)Math.Max(0, inside.width), (uint)Math.Max(0, inside.height));
    }

    private static void SetColorMask()
    {
        var writesColor = blend is not (Blend.AlphaOnly or Blend.AlphaMax);
        var writesAlpha = blend != Blend.ByTargetAlpha;
        gl.ColorMask(writesColor, writesColor, writesColor, writesAlpha);
    }

    /// <summary>Fills the area with the colour, unless the colour is null. With depthToo it also clears depth and stencil.</summary>
    public static void Clear(Rect area, Color? color, bool depthToo)
    {
        // Sprite masks and some blends switch colours off, and OpenGL would then not clear them either.
        SetStencil(Stencil.Off);
        SetBlend(Blend.Alpha);
        SetScissor(area);
        ClearBufferMask what = 0;
        if (color is { } c)
        {
            gl.ClearColor(c.r, c.g, c.b, c.a);
            what |= ClearBufferMask.ColorBufferBit;
        }
        if (depthToo)
        {
            gl.DepthMask(true);
            what |= ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit;
        }
        if (what != 0) gl.Clear(what);
        gl.DepthMask(depth);
        SetScissor(null);
    }
}
