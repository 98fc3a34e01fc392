using System.Runtime.InteropServices;

namespace Kelvo.Engine;

/// <summary>One character of a caption as it was laid out, in the caption's own units.</summary>
public struct TextCharacter
{
    public int Character;

    /// <summary>Its place in the text, tags included.</summary>
    public int Source;

    /// <summary>False for spaces, which have no corners in the mesh.</summary>
    public bool IsVisible;
    public int FirstVertex;
    public int MaterialIndex;
    public int Line;
    public float Baseline;
    public Vector3 BottomLeft, TopLeft, TopRight, BottomRight;
    internal int Link;
}

/// <summary>What captions in the world and in the interface have in common.</summary>
public abstract class RichTextBase : Graphic, IText
{
    public const string ShaderName = "text", MobileShaderName = "text mobile";

    private static readonly List<RichTextBase> Enabled_ = [];
    private static readonly TextLayout Layout = new();
    private static readonly List<Vector3> Corners = [];
    private static readonly List<Vector2> Places = [];
    private static readonly List<Color> Tints = [];
    private static readonly List<int> Triangles = [];

    private readonly TextSettings settings = new();
    private string text = "";
    private Font? font;
    private TextCharacter[] characters = [];
    private Vector3[] vertices = [];
    private string[] links = [];
    private int characterCount, atlasVersion;
    private (float size, float width, float height, int lines) rendered;

    static RichTextBase()
    {
        DrawingStep.Layout += FollowAtlas;
        Statics.OnReset(() =>
        {
            Enabled_.Clear();
            TextChanged = null;
            DrawingStep.Layout += FollowAtlas;
        });
    }

    /// <summary>After every rebuild of any caption, also for rebuilds made inside the notice.</summary>
    public static event Action<RichTextBase>? TextChanged;

    [Authored]
    public string Text
    {
        get => text;
        set
        {
            value ??= "";
            if (text == value) return;
            text = value;
            MarkGeometry();
        }
    }

    /// <summary>None is the usual one.</summary>
    [Authored]
    public Font? Font
    {
        get => font;
        set
        {
            if (font == value) return;
            if (SharedMaterial == (font ?? Font.Default).Material) SharedMaterial = null;
            font = value;
            MarkMaterial();
            MarkGeometry();
        }
    }

    /// <summary>In units of the world or the canvas.</summary>
    [Authored] public float FontSize { get => settings.fontSize; set => Set(ref settings.fontSize, value); }
    [Authored] public override Color Color { get => settings.color; set => Set(ref settings.color, value); }
    [Authored] public TextAlignment Alignment { get => settings.alignment; set => Set(ref settings.alignment, value); }
    [Authored] public bool Wrapping { get => settings.wrapping; set => Set(ref settings.wrapping, value); }

    /// <summary>Off shows tags as they stand.</summary>
    [Authored] public bool RichText { get => settings.richText; set => Set(ref settings.richText, value); }

    /// <summary>The largest size between <see cref="MinSize"/> and <see cref="MaxSize"/> at which the text fits.</summary>
    [Authored] public bool AutoSize { get => settings.autoSize; set => Set(ref settings.autoSize, value); }
    [Authored] public float MinSize { get => settings.minSize; set => Set(ref settings.minSize, value); }
    [Authored] public float MaxSize { get => settings.maxSize; set => Set(ref settings.maxSize, value); }

    /// <summary>In hundredths of the font size.</summary>
    [Authored] public float CharacterSpacing { get => settings.characterSpacing; set => Set(ref settings.characterSpacing, value); }

    /// <summary>In hundredths of the font size.</summary>
    [Authored] public float LineSpacing { get => settings.lineSpacing; set => Set(ref settings.lineSpacing, value); }

    /// <summary>Left, top, right, bottom.</summary>
    [Authored] public Vector4 Margins { get => settings.margins; set => Set(ref settings.margins, value); }

    /// <summary>For captions without a rectangle: where lines wrap and what the alignment refers to; 0 has no limit.</summary>
    [Authored] public Vector2 BoxSize { get => settings.boxSize; set => Set(ref settings.boxSize, value); }

    /// <summary>This caption's own look; the first read makes the copy.</summary>
    [NotCopied]
    public Material FontMaterial
    {
        get
        {
            Update();
            return Material!;
        }
        set => SharedFontMaterial = value;
    }

    public Material SharedFontMaterial
    {
        get
        {
            Update();
            return SharedMaterial!;
        }
        set
        {
            SharedMaterial = value;
            MarkMaterial();
        }
    }

    /// <summary>Setting it makes the next look at the caption rebuild it.</summary>
    [NotCopied] public bool HasChanged { get; set; }

    /// <summary>The size in use, which <see cref="AutoSize"/> may have chosen.</summary>
    public float RenderedSize => Fresh().size;
    public float RenderedWidth => Fresh().width;
    public float RenderedHeight => Fresh().height;
    public int LineCount => Fresh().lines;

    /// <summary>Without any wrapping.</summary>
    public float PreferredWidth => Measure(0).x;

    /// <summary>Wrapped as wide as the caption is.</summary>
    public float PreferredHeight => Measure(Inner.width).y;

    /// <summary>The box of the letters in own units.</summary>
    public Bounds TextBounds
    {
        get
        {
            Rebuild(onlyIfChanged: true);
            return OwnMesh.Bounds;
        }
    }

    public ReadOnlySpan<TextCharacter> Characters
    {
        get
        {
            Rebuild(onlyIfChanged: true);
            return characters.AsSpan(0, characterCount);
        }
    }

    /// <summary>Four corners a visible character. Change them and call <see cref="PushVertices"/>; they hold until the next rebuild.</summary>
    public Vector3[] Vertices
    {
        get
        {
            Rebuild(onlyIfChanged: true);
            return vertices;
        }
    }

    public override Rect Area => Transform is Rectangle r ? r.Rect : new(-settings.boxSize / 2, settings.boxSize);

    public void PushVertices() => OwnMesh.SetVertices(vertices);

    /// <summary>Now, whether anything changed or not.</summary>
    public void Rebuild() => Rebuild(onlyIfChanged: false);

    public Vector2 Measure(float width)
    {
        var face = font ?? Font.Default;
        Layout.Compose(text, face, settings);
        Layout.Wrap(face, settings, settings.fontSize, settings.wrapping ? width : 0);
        return new Vector2(Layout.Width, Layout.Height) + new Vector2(settings.margins.x + settings.margins.z, settings.margins.y + settings.margins.w);
    }

    /// <summary>The id of the link under a pixel; none beside all links.</summary>
    public string? LinkAt(Vector2 screen, Camera? camera = null)
    {
        if ((camera ?? OnlyFor ?? Camera.Main) is not { } eye) return null;
        var ray = eye.ScreenRay(screen);
        Vector3 from = Transform.InverseTransformPoint(ray.origin), way = Transform.InverseTransformVector(ray.direction);
        if (way.z == 0) return null;
        var p = from - way * (from.z / way.z);
        foreach (ref readonly var c in Characters)
            if (c.Link >= 0 && p.x >= c.BottomLeft.x && p.x <= c.TopRight.x && p.y >= c.Baseline - RenderedSize * 0.3f && p.y <= c.Baseline + RenderedSize) return links[c.Link];
        return null;
    }

    /// <summary>All settings except text, font and material.</summary>
    public string SettingsToJson() => RecordJson.Write(settings);

    public void SettingsFromJson(string json)
    {
        RecordJson.ReadInto(json, settings);
        MarkGeometry();
    }

    internal override void Prepare(Camera camera)
    {
        // A look taken from elsewhere knows no letters yet.
        if (SharedMaterial is { MainTexture: null } look) look.MainTexture = GlyphAtlas.Texture;
    }

    protected override void UpdateMaterial()
    {
        if (!SharedMaterial) SharedMaterial = (font ?? Font.Default).Material;
        Prepare(null!);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Enabled_.Add(this);
        if (atlasVersion != GlyphAtlas.Version) MarkGeometry();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Enabled_.Remove(this);
    }

    protected override void BuildMesh(Mesh mesh)
    {
        var (face, inner) = (font ?? Font.Default, Inner);
        HasChanged = false;
        Layout.Compose(text, face, settings);
        var size = settings.autoSize ? FittingSize(face, inner.Size) : settings.fontSize;
        Layout.Wrap(face, settings, size, settings.wrapping ? inner.width : 0);
        rendered = (size, Layout.Width, Layout.Height, Layout.Lines.Count);
        links = Layout.Links.Count == 0 ? [] : [.. Layout.Links];
        PlaceLetters(inner);
        FillMesh(mesh);
    }

    protected override void Built() => TextChanged?.Invoke(this);

    private Rect Inner
    {
        get
        {
            var (area, m) = (Area, settings.margins);
            return new(area.x + m.x, area.y + m.w, MathF.Max(0, area.width - m.x - m.z), MathF.Max(0, area.height - m.y - m.w));
        }
    }

    private (float size, float width, float height, int lines) Fresh()
    {
        Rebuild(onlyIfChanged: true);
        return rendered;
    }

    private void Rebuild(bool onlyIfChanged)
    {
        if (!onlyIfChanged || HasChanged) MarkGeometry();
        Update();
    }

    private void Set<T>(ref T field, T value) where T : struct
    {
        if (field.Equals(value)) return;
        field = value;
        MarkGeometry();
    }

    private float FittingSize(Font face, Vector2 room)
    {
        float low = settings.minSize, high = MathF.Max(settings.minSize, settings.maxSize);
        if (Fits(high)) return high;
        while (high - low > 0.25f)
        {
            var middle = (low + high) / 2;
            if (Fits(middle)) low = middle;
            else high = middle;
        }
        return low;

        bool Fits(float size)
        {
            Layout.Wrap(face, settings, size, settings.wrapping ? room.x : 0);
            return !Layout.CutWords && (room.x <= 0 || Layout.Width <= room.x + 0.01f) && (room.y <= 0 || Layout.Height <= room.y + 0.01f);
        }
    }

    private void PlaceLetters(Rect inner)
    {
        var letters = CollectionsMarshal.AsSpan(Layout.Letters);
        characterCount = letters.Length;
        if (characters.Length < characterCount) characters = new TextCharacter[Math.Max(characterCount, characters.Length * 2)];
        var (across, down) = ((int)settings.alignment % 3, (int)settings.alignment / 3);
        var top = inner.YMax - (inner.height - Layout.Height) * down / 2;
        var corner = 0;
        for (var l = 0; l < Layout.Lines.Count; l++)
        {
            var line = Layout.Lines[l];
            float left = inner.x + (inner.width - line.Width) * across / 2, baseline = top - line.Ascent;
            top -= line.Height;
            for (var i = line.First; i < line.First + line.Count; i++)
            {
                ref readonly var letter = ref letters[i];
                ref var c = ref characters[i];
                var size = letter.Size * rendered.size;
                // The glyph's box carries a margin for outline and shadow, which is no part of the letter.
                var (box, edge) = (letter.Glyph.Box, DistanceField.Spread / FontFace.Em);
                float x = left + letter.X, y = baseline + letter.ShiftY * size;
                float x0 = x + (box.XMin + edge) * size, x1 = x + (box.XMax - edge) * size, y0 = y + (box.YMin + edge) * size, y1 = y + (box.YMax - edge) * size;
                if (!letter.Glyph.Visible) (x0, x1, y0, y1) = (x, x + letter.Advance * size, y, y);
                c = new()
                {
                    Character = letter.Character, Source = letter.Source, IsVisible = letter.Glyph.Visible, Line = l, Baseline = baseline,
                    FirstVertex = corner, Link = Layout.Styles[letter.Style].Link,
                    BottomLeft = new(x0, y0), TopLeft = new(x0, y1), TopRight = new(x1, y1), BottomRight = new(x1, y0),
                };
                if (c.IsVisible) corner += 4;
            }
        }
    }

    private void FillMesh(Mesh mesh)
    {
        Corners.Clear();
        Places.Clear();
        Tints.Clear();
        Triangles.Clear();
        var letters = CollectionsMarshal.AsSpan(Layout.Letters);
        var box = default(Bounds);
        for (var i = 0; i < characterCount; i++)
        {
            ref readonly var c = ref characters[i];
            if (!c.IsVisible) continue;
            var letterBox = Bounds.MinMax(c.BottomLeft, c.TopRight);
            if (Corners.Count == 0) box = letterBox;
            else box.Encapsulate(letterBox);
            var style = Layout.Styles[letters[i].Style];
            var edge = DistanceField.Spread / FontFace.Em * letters[i].Size * rendered.size;
            var slant = style.Italic ? 0.2f : 0;
            AddQuad(c.BottomLeft.x - edge, c.BottomLeft.y - edge, c.TopRight.x + edge, c.TopRight.y + edge, slant, c.Baseline, letters[i].Glyph, Tint(style.Color));
        }
        AddLines(letters);
        atlasVersion = GlyphAtlas.Version;
        if (vertices.Length != Corners.Count) vertices = new Vector3[Corners.Count];
        Corners.CopyTo(vertices);
        mesh.SetVertices(vertices);
        mesh.SetUv(0, Places);
        mesh.SetColors(Tints);
        mesh.SetTriangles(Triangles);
        mesh.Bounds = box;
        mesh.Name = Name;
    }

    /// <summary>Under and through stretches of one style.</summary>
    private void AddLines(ReadOnlySpan<Letter> letters)
    {
        for (var i = 0; i < characterCount; i++)
        {
            var style = Layout.Styles[letters[i].Style];
            if (!style.Underline && !style.Strike) continue;
            var first = i;
            while (i + 1 < characterCount && letters[i + 1].Style == letters[first].Style && characters[i + 1].Line == characters[first].Line) i++;
            var (size, baseline) = (letters[first].Size * rendered.size, characters[first].Baseline);
            float left = characters[first].BottomLeft.x, right = characters[i].BottomRight.x;
            if (style.Underline) AddLine(left, right, baseline - 0.12f * size, size, Tint(style.Color));
            if (style.Strike) AddLine(left, right, baseline + 0.28f * size, size, Tint(style.StrikeColor ?? style.Color));
        }
    }

    private static void AddLine(float left, float right, float middle, float size, Color tint)
    {
        var half = GlyphAtlas.Line.Box.height / 2 * size;
        AddQuad(left, middle - half, right, middle + half, 0, 0, GlyphAtlas.Line, tint);
    }

    private static void AddQuad(float x0, float y0, float x1, float y1, float slant, float baseline, Glyph glyph, Color tint)
    {
        var (first, atlas) = (Corners.Count, GlyphAtlas.Texture);
        float low = (y0 - baseline) * slant, high = (y1 - baseline) * slant;
        Corners.Add(new(x0 + low, y0));
        Corners.Add(new(x0 + high, y1));
        Corners.Add(new(x1 + high, y1));
        Corners.Add(new(x1 + low, y0));
        float u0 = (float)glyph.X / atlas.Width, u1 = (float)(glyph.X + glyph.Width) / atlas.Width;
        float v0 = (float)glyph.Y / atlas.Height, v1 = (float)(glyph.Y + glyph.Height) / atlas.Height;
        Places.Add(new(u0, v0));
        Places.Add(new(u0, v1));
        Places.Add(new(u1, v1));
        Places.Add(new(u1, v0));
        for (var i = 0; i < 4; i++) Tints.Add(tint);
        foreach (var corner in (ReadOnlySpan<int>)[0, 1, 2, 0, 2, 3]) Triangles.Add(first + corner);
    }

    private Color Tint(Color? own) => own is { } c ? new(c.r, c.g, c.b, c.a * settings.color.a) : settings.color;

    /// <summary>When the letters' texture has grown, all captions need new texture coordinates.</summary>
    private static void FollowAtlas()
    {
        foreach (var caption in Enabled_)
            if (caption.atlasVersion != GlyphAtlas.Version) caption.Rebuild(onlyIfChanged: false);
    }
}

/// <summary>A caption in the world: a renderer like any other.</summary>
public sealed class RichText : RichTextBase;

/// <summary>A caption on a canvas.</summary>
[Needs(typeof(Rectangle))]
public sealed class RichTextUI : RichTextBase;
