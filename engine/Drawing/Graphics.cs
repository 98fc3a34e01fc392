using Silk.NET.OpenGL;

namespace Kelvo.Engine;

/// <summary>
/// Draws at once into <see cref="RenderTexture.Active"/>, or into the frame when no texture is active. Without an OpenGL context
/// nothing is drawn, and reads give transparent pixels.
/// </summary>
public static class Graphics
{
    private static Material? copier;

    /// <summary>This is true while nobody will see the frame. Then only an active texture is drawn into.</summary>
    internal static bool FrameRests { get; set; }

    private static bool CanDraw => GraphicsDevice.Attached && (!FrameRests || RenderTexture.Active is { Alive: true });

    /// <summary>Draws the part <paramref name="subMesh"/> of the mesh, or all parts when it is −1.</summary>
    public static void DrawMesh(Mesh mesh, in Matrix4 matrix, Material material, int pass = 0, int subMesh = -1, DrawSpace space = default)
    {
        if (!CanDraw || !mesh || !material) return;
        Begin(space);
        for (var i = 0; i < mesh.SubMeshCount; i++)
            if (subMesh < 0 || subMesh == i) DrawQueue.Add(mesh, i, matrix, material, pass: pass);
        DrawQueue.Flush();
    }

    /// <summary>Every four corners make a quad.</summary>
    public static void DrawQuads(ReadOnlySpan<DrawCorner> corners, Material material, int pass = 0, DrawSpace space = default,
        Matrix4? matrix = null) =>
        DrawLoose(corners, quads: true, material, pass, space, matrix);

    /// <summary>Every two ends make a line, one pixel wide.</summary>
    public static void DrawLines(ReadOnlySpan<DrawCorner> ends, Material material, int pass = 0, DrawSpace space = default,
        Matrix4? matrix = null) =>
        DrawLoose(ends, quads: false, material, pass, space, matrix);

    /// <summary>Draws a rectangle that shows the whole texture of the material.</summary>
    public static void DrawQuad(Rect r, Material material, int pass = 0, DrawSpace space = default, Matrix4? matrix = null) =>
        DrawQuads(
        [
            new(new(r.XMin, r.YMin), new(0, 0), Color.White), new(new(r.XMin, r.YMax), new(0, 1), Color.White),
            new(new(r.XMax, r.YMax), new(1, 1), Color.White), new(new(r.XMax, r.YMin), new(1, 0), Color.White),
        ], material, pass, space, matrix);

    /// <summary>
    /// Draws the source over the whole target, or over the frame when the target is null. Without a material the source replaces
    /// what the target holds.
    /// </summary>
    public static void Copy(Texture source, RenderTexture? target, Material? material = null, int pass = 0)
    {
        // CanDraw depends on the active texture, and the target is not active yet. DrawQuad asks CanDraw below, when the target is active.
        if (!GraphicsDevice.Attached || !source) return;
        var activeBefore = RenderTexture.Active;
        var cameraBefore = Camera.Current;
        RenderTexture.Active = target;
        // With a current camera, only the camera's part of the target would be filled.
        Camera.Current = null;
        try
        {
            copier ??= new Material("Painter/CanvasSolidShader");
            material ??= copier;
            var textureBefore = material.MainTexture;
            material.MainTexture = source;
            DrawQuad(new(0, 0, 1, 1), material, pass, DrawSpace.Unit);
            material.MainTexture = textureBefore;
        }
        finally
        {
            RenderTexture.Active = activeBefore;
            Camera.Current = cameraBefore;
        }
    }

    /// <summary>Fills the active texture or the frame. While a camera draws into it, only the camera's part is filled.</summary>
    public static void Clear(Color color, bool depth = true)
    {
        if (!CanDraw) return;
        Targets.Bind(RenderTexture.Active);
        GpuState.Clear(Area(), Stored(color, RenderTexture.Active), depth);
    }

    /// <summary>
    /// Reads a block of pixels, with row 0 at the bottom. When the source is null, they come from the active texture or else the frame.
    /// </summary>
    public static Color32[] Read(RenderTexture? source, int x, int y, int width, int height)
    {
        var pixels = new Color32[Math.Max(0, width) * Math.Max(0, height)];
        Read(source, x, y, width, height, pixels);
        return pixels;
    }

    /// <summary>Reads a block of pixels into memory of the caller.</summary>
    public static void Read(RenderTexture? source, int x, int y, int width, int height, Span<Color32> into)
    {
        ReadStored(source, x, y, width, height, into);
        var isFrame = !source && !RenderTexture.Active;
        if (isFrame) return;
        // Textures store colours multiplied by their alpha, and the caller gets the plain colours.
        foreach (ref var c in into) c = Straight(c);
    }

    private static unsafe void ReadStored(RenderTexture? source, int x, int y, int width, int height, Span<Color32> into)
    {
        into.Clear();
        if (!GraphicsDevice.Attached || width <= 0 || height <= 0) return;
        source ??= RenderTexture.Active;
        Targets.BindForReading(source);
        fixed (Color32* p = into)
            GraphicsDevice.Gl.ReadPixels(x, y, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, p);
    }

    /// <summary>Reads a block of pixels from the active texture or the frame, and writes it into a texture.</summary>
    public static void ReadInto(Texture texture, Rect from, int x = 0, int y = 0)
    {
        var width = Math.Min((int)from.width, texture.Width - x);
        var height = Math.Min((int)from.height, texture.Height - y);
        if (width <= 0 || height <= 0) return;
        var block = Read(source: null, (int)from.x, (int)from.y, width, height);
        for (var row = 0; row < height; row++)
        {
            var place = (y + row) * texture.Width + x;
            block.AsSpan(row * width, width).CopyTo(texture.Pixels.AsSpan(place));
        }
        texture.Changed();
    }

    /// <summary>
    /// Returns a picture of the frame, without transparency. For example, when <paramref name="times"/> is 2, all cameras draw again into a
    /// picture that is twice as wide and high, if the GPU allows that size.
    /// </summary>
    public static Texture Capture(int times = 1)
    {
        var width = GraphicsDevice.Width;
        var height = GraphicsDevice.Height;
        times = Math.Min(times, GraphicsDevice.MaxTextureSize / Math.Max(width, height));
        if (times > 1) GraphicsDevice.Resize(width * times, height * times);
        var picture = new Texture(GraphicsDevice.Width, GraphicsDevice.Height, "capture") { IsPicture = true };
        var before = RenderTexture.Active;
        RenderTexture.Active = null;
        if (times > 1) DrawingStep.DrawCameras();
        if (GraphicsDevice.Attached)
        {
            ReadStored(source: null, 0, 0, picture.Width, picture.Height, picture.Pixels);
            foreach (ref var c in picture.Pixels.AsSpan()) c.a = 255;
        }
        RenderTexture.Active = before;
        picture.Changed();
        if (times > 1) GraphicsDevice.Resize(width, height);
        return picture;
    }

    /// <summary>
    /// Returns the colour as the target stores it. Textures hold colours multiplied by their alpha. The frame has no transparency and
    /// holds the plain colour.
    /// </summary>
    internal static Color Stored(Color c, RenderTexture? target) => target ? new(c.r * c.a, c.g * c.a, c.b * c.a, c.a) : c;

    private static void DrawLoose(ReadOnlySpan<DrawCorner> corners, bool quads, Material material, int pass, DrawSpace space,
        Matrix4? matrix)
    {
        if (!CanDraw || !material) return;
        Begin(space);
        DrawQueue.Add(corners, quads, matrix ?? Matrix4.Identity, material, pass);
        DrawQueue.Flush();
    }

    private static void Begin(DrawSpace space)
    {
        var area = Area();
        Targets.Bind(RenderTexture.Active, area);
        var viewProjection = space.ViewProjection((int)area.width, (int)area.height);
        DrawQueue.Begin(DrawView.Next(viewProjection, area.width, area.height));
    }

    /// <summary>Returns the whole target, or the current camera's part when the camera draws into this target.</summary>
    private static Rect Area()
    {
        var target = RenderTexture.Active;
        if (Camera.Current is { } camera && camera.TargetTexture == target) return camera.PixelRect;
        return target is { Alive: true } ? new(0, 0, target.Width, target.Height) : new(0, 0, GraphicsDevice.Width, GraphicsDevice.Height);
    }

    /// <summary>
    /// Divides red, green and blue by the alpha with which they were multiplied. A colour with a value above its alpha cannot have been
    /// multiplied, and is returned as it is.
    /// </summary>
    private static Color32 Straight(Color32 c)
    {
        if (c.a is 0 or 255 || c.r > c.a || c.g > c.a || c.b > c.a) return c;
        return new(Divided(c.r, c.a), Divided(c.g, c.a), Divided(c.b, c.a), c.a);

        // Half of the alpha is added, so that the division rounds to the nearest number.
        static byte Divided(int part, int alpha) => (byte)((part * 255 + alpha / 2) / alpha);
    }
}
