namespace Kelvo.Engine;

/// <summary>
/// Draws at once: into <see cref="RenderTexture.Active"/>, else into the frame while it is being made.
/// With drawing off nothing happens and reads give transparent pixels.
/// </summary>
public static class Graphics
{
    /// <summary>All parts of the mesh, or one.</summary>
    public static void DrawMesh(Mesh mesh, in Matrix4 matrix, Material material, int pass = 0, int subMesh = -1, DrawSpace space = default) { }

    /// <summary>Four corners a quad.</summary>
    public static void DrawQuads(ReadOnlySpan<DrawCorner> corners, Material material, int pass = 0, DrawSpace space = default) { }

    /// <summary>Two ends a line, one pixel wide.</summary>
    public static void DrawLines(ReadOnlySpan<DrawCorner> ends, Material material, int pass = 0, DrawSpace space = default) { }

    /// <summary>One quad with the whole texture on it.</summary>
    public static void DrawQuad(Rect r, Material material, int pass = 0, DrawSpace space = default) =>
        DrawQuads(
        [
            new(new(r.XMin, r.YMin), new(0, 0), Color.White), new(new(r.XMin, r.YMax), new(0, 1), Color.White),
            new(new(r.XMax, r.YMax), new(1, 1), Color.White), new(new(r.XMax, r.YMin), new(1, 0), Color.White),
        ], material, pass, space);

    /// <summary>Puts one texture over the whole of another; with a material its pass blends over what the target holds. No target = the frame.</summary>
    public static void Copy(Texture source, RenderTexture? target, Material? material = null, int pass = 0) { }

    /// <summary>Fills the active target.</summary>
    public static void Clear(Color color, bool depth = true) { }

    /// <summary>A block of a target, row 0 at the bottom; no source = the active target, else the frame.</summary>
    public static Color32[] Read(RenderTexture? source, int x, int y, int width, int height) => new Color32[width * height];

    /// <summary>A block of the active target into a texture.</summary>
    public static void ReadInto(Texture texture, Rect from, int x = 0, int y = 0) { }

    /// <summary>The frame as it stands, or drawn anew <paramref name="times"/> larger.</summary>
    public static Texture Capture(int times = 1) => new(GraphicsDevice.Width * times, GraphicsDevice.Height * times, "capture");
}
