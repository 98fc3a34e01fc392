namespace Kelvo.Engine;

/// <summary>Collects rectangles and letters of the debug windows into one mesh. Places are pixels from the top left.</summary>
internal static class DebugPainter
{
    private static readonly Mesh Mesh = new("Debug windows");
    private static readonly List<Vector3> Corners = [];
    private static readonly List<Vector2> TexturePlaces = [];
    private static readonly List<Color> Tints = [];
    private static readonly List<int> Triangles = [];
    private static readonly TextLayout Layout = new();
    private static readonly TextSettings Settings = new() { richText = false };

    /// <summary>
    /// The sizes of texts by font size and greatest width. Measuring a long list anew in each frame would slow the game down.
    /// </summary>
    private static readonly Dictionary<(string text, float size, float width), Vector2> Measured = [];

    /// <summary>Everything outside this rectangle is cut off.</summary>
    public static Rect Clip;

    private static Font Font => Font.Find("OpenSans")!;

    public static void Begin()
    {
        Corners.Clear();
        TexturePlaces.Clear();
        Tints.Clear();
        Triangles.Clear();
        Clip = new(0, 0, Screen.Width, Screen.Height);
    }

    public static void Draw()
    {
        if (Corners.Count == 0) return;
        Mesh.SetVertices(Corners);
        Mesh.SetUv(0, TexturePlaces);
        Mesh.SetColors(Tints);
        Mesh.SetTriangles(Triangles);
        Graphics.DrawMesh(Mesh, Matrix4.Identity, Font.Material, space: DrawSpace.Pixels);
    }

    public static void Fill(Rect r, Color color)
    {
        // The texture of the letters contains a solid bar. The middle of that bar fills the whole rectangle, so rectangles need no other
        // material.
        var bar = GlyphAtlas.Line;
        AddQuad(r, new(bar.X + bar.Width / 2f, bar.Y + bar.Height / 2f, 0, 0), color);
    }

    public static void Frame(Rect r, Color color)
    {
        Fill(new(r.x, r.y, r.width, 1), color);
        Fill(new(r.x, r.YMax - 1, r.width, 1), color);
        Fill(new(r.x, r.y, 1, r.height), color);
        Fill(new(r.XMax - 1, r.y, 1, r.height), color);
    }

    /// <summary>Returns the size of a text whose lines are no wider than <paramref name="width"/>; 0 means any width.</summary>
    public static Vector2 Measure(string text, float size, float width = 0)
    {
        const int most = 10_000;
        var key = (text, size, width);
        if (Measured.TryGetValue(key, out var known)) return known;
        if (Measured.Count == most) Measured.Clear();
        SetLines(text, size, width);
        return Measured[key] = new(Layout.Width, Layout.Height);
    }

    public static void Write(string text, Vector2 at, float size, Color color, float width = 0)
    {
        var isSeen = Clipped(new(at, Measure(text, size, width))).height > 0;
        if (!isSeen) return;
        SetLines(text, size, width);
        var top = at.y;
        foreach (var line in Layout.Lines)
        {
            for (var i = line.First; i < line.First + line.Count; i++)
            {
                var letter = Layout.Letters[i];
                var g = letter.Glyph;
                if (!g.Visible) continue;
                var left = at.x + letter.X + g.Box.x * size;
                var upper = top + line.Ascent - g.Box.YMax * size;
                AddQuad(new(left, upper, g.Box.width * size, g.Box.height * size), new(g.X, g.Y, g.Width, g.Height), color);
            }
            top += line.Height;
        }
    }

    private static void SetLines(string text, float size, float width)
    {
        Layout.Compose(text, Font, Settings);
        Layout.Wrap(Font, Settings, size, width);
    }

    /// <summary>The part of a rectangle that lies in <see cref="Clip"/>.</summary>
    public static Rect Clipped(Rect r) =>
        Rect.MinMax(MathF.Max(r.x, Clip.x), MathF.Max(r.y, Clip.y), MathF.Min(r.XMax, Clip.XMax), MathF.Min(r.YMax, Clip.YMax));

    /// <summary><paramref name="texels"/> count from the bottom of the letters' texture.</summary>
    private static void AddQuad(Rect r, Rect texels, Color color)
    {
        var seen = Clipped(r);
        if (seen.width <= 0 || seen.height <= 0) return;
        var first = Corners.Count;
        var atlas = GlyphAtlas.Texture;
        for (var i = 0; i < 4; i++)
        {
            var corner = seen.Corner(i);
            // DrawSpace.Pixels counts from the bottom of the screen, and the debug windows count from the top.
            Corners.Add(new(corner.x, Screen.Height - corner.y));
            var x = texels.x + (corner.x - r.x) / r.width * texels.width;
            var y = texels.y + (r.YMax - corner.y) / r.height * texels.height;
            TexturePlaces.Add(new(x / atlas.Width, y / atlas.Height));
            Tints.Add(color);
        }
        foreach (var corner in Mesh.QuadTriangles) Triangles.Add(first + corner);
    }
}
