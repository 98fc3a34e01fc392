namespace Kelvo.Engine;

/// <summary>The base of captions in the world and on a canvas.</summary>
public abstract class RichTextBase : Graphic, IText
{
    public const string ShaderName = "text", MobileShaderName = "text mobile";

    /// <summary>The limit for <see cref="AutoSize"/>. Larger letters would not fit on any screen.</summary>
    private const float LargestSize = 10000;

    private static readonly TextLayout Layout = new();

    private readonly TextSettings settings = new();
    private string text = "";
    private Font? font;
    private TextCharacter[] characters = [];
    private Vector3[] vertices = [];
    private string[] links = [];
    private int characterCount, vertexCount, atlasVersion;
    private (float size, float width, float height, int lines) rendered;

    static RichTextBase() => Statics.OnReset(static () => TextChanged = null);

    /// <summary>Scripts that start together with the caption already find the material that it is drawn with.</summary>
    protected RichTextBase() => SharedMaterial = Usual;

    /// <summary>Raised after the mesh of any caption was rebuilt. A rebuild that a listener causes raises the event again.</summary>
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

    /// <summary>The font, or null for the default font.</summary>
    [Authored]
    public Font? Font
    {
        get => font;
        set
        {
            if (font == value) return;
            // The usual material of the old font gives way to that of the new font. Any other material stays.
            var isUsual = SharedMaterial == Usual;
            font = value;
            if (isUsual) SharedMaterial = Usual;
            MarkMaterial();
            MarkGeometry();
        }
    }

    /// <summary>The size in units of the world or the canvas.</summary>
    [Authored] public float FontSize { get => settings.fontSize; set => Set(ref settings.fontSize, value); }
    [Authored] public override Color Color { get => settings.color; set => Set(ref settings.color, value); }
    [Authored] public TextAlignment Alignment { get => settings.alignment; set => Set(ref settings.alignment, value); }
    [Authored] public bool Wrapping { get => settings.wrapping; set => Set(ref settings.wrapping, value); }

    /// <summary>When false, tags such as &lt;b&gt; are shown like any other text.</summary>
    [Authored] public bool RichText { get => settings.richText; set => Set(ref settings.richText, value); }

    /// <summary>
    /// When true, the text gets the largest size between <see cref="MinSize"/> and <see cref="MaxSize"/> at which it fits.
    /// </summary>
    [Authored] public bool AutoSize { get => settings.autoSize; set => Set(ref settings.autoSize, value); }
    [Authored] public float MinSize { get => settings.minSize; set => Set(ref settings.minSize, value); }
    [Authored] public float MaxSize { get => settings.maxSize; set => Set(ref settings.maxSize, value); }

    /// <summary>The spacing in hundredths of the font size.</summary>
    [Authored] public float CharacterSpacing { get => settings.characterSpacing; set => Set(ref settings.characterSpacing, value); }

    /// <summary>The spacing in hundredths of the font size.</summary>
    [Authored] public float LineSpacing { get => settings.lineSpacing; set => Set(ref settings.lineSpacing, value); }

    /// <summary>The margins are left, top, right, bottom.</summary>
    [Authored] public Vector4 Margins { get => settings.margins; set => Set(ref settings.margins, value); }

    /// <summary>The size of the box around the text of a caption that has no rectangle. A width or height of 0 means no limit.</summary>
    [Authored] public Vector2 BoxSize { get => settings.boxSize; set => Set(ref settings.boxSize, value); }

    /// <summary>A material for this caption alone. Reading it for the first time copies the shared material.</summary>
    [NotCopied]
    public Material FontMaterial
    {
        get
        {
            // Update gives the usual material of the font to a caption that has none.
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

    /// <summary>The font size in use. With <see cref="AutoSize"/> it can differ from <see cref="FontSize"/>.</summary>
    public float RenderedSize => Fresh().size;
    public float RenderedWidth => Fresh().width;
    public float RenderedHeight => Fresh().height;
    public int LineCount => Fresh().lines;

    /// <summary>The width without any wrapping.</summary>
    public float PreferredWidth => Measure(0).x;

    /// <summary>The height when the lines are as wide as the caption.</summary>
    public float PreferredHeight => Measure(Inner.width).y;

    /// <summary>The box around the letters, in local space.</summary>
    public Bounds TextBounds
    {
        get
        {
            Update();
            return OwnMesh.Bounds;
        }
    }

    public ReadOnlySpan<TextCharacter> Characters
    {
        get
        {
            Update();
            return characters.AsSpan(0, characterCount);
        }
    }

    /// <summary>
    /// The corners of the letters, four for each visible character. To move letters, change these corners and call
    /// <see cref="PushVertices"/>. The next rebuild of the mesh undoes the changes.
    /// </summary>
    public Span<Vector3> Vertices
    {
        get
        {
            Update();
            return vertices.AsSpan(0, vertexCount);
        }
    }

    public override Rect Area => Transform is Rectangle r ? r.Rect : new(-settings.boxSize / 2, settings.boxSize);

    public void PushVertices() => OwnMesh.SetVertices(vertices.AsSpan(0, vertexCount));

    /// <summary>Rebuilds now, whether anything changed or not.</summary>
    public void Rebuild()
    {
        MarkGeometry();
        Update();
    }

    public Vector2 Measure(float width)
    {
        var face = font ?? Font.Default;
        Layout.Compose(text, face, settings);
        Layout.Wrap(face, settings, settings.autoSize ? LargestFitting : settings.fontSize, settings.wrapping ? width : 0);
        var m = settings.margins;
        return new(Layout.Width + m.x + m.z, Layout.Height + m.y + m.w);
    }

    /// <summary>Returns the id of the link at a pixel of the screen, or null when there is no link.</summary>
    public string? LinkAt(Vector2 screen, Camera? camera = null)
    {
        var eye = camera ?? OnlyFor ?? Camera.Main;
        if (eye?.PointOn(Transform, screen) is not { } p) return null;
        foreach (ref readonly var c in Characters)
            if (c.Link >= 0 && Covers(c, p)) return links[c.Link];
        return null;
    }

    /// <summary>
    /// Tells whether a point lies within the width of the character and the height of its line. Letters such as "g" reach below the
    /// baseline by up to 0.3 of the font size.
    /// </summary>
    private bool Covers(in TextCharacter c, Vector2 point)
    {
        if (point.x < c.BottomLeft.x || point.x > c.TopRight.x) return false;
        return point.y >= c.Baseline - RenderedSize * 0.3f && point.y <= c.Baseline + RenderedSize;
    }

    /// <summary>Writes all settings except text, font and material.</summary>
    public string SettingsToJson() => RecordJson.Write(settings);

    public void SettingsFromJson(string json)
    {
        RecordJson.ReadInto(json, settings);
        MarkGeometry();
    }

    /// <summary>
    /// Looks at the material before each drawing, because code can give the renderer another material without marking the caption dirty.
    /// </summary>
    internal override void Prepare(Camera camera)
    {
        // When a new letter makes the letters' texture larger, all captions need new texture coordinates.
        if (atlasVersion != GlyphAtlas.Version) Rebuild();
        GiveLetters();
    }

    protected override void UpdateMaterial()
    {
        if (!SharedMaterial) SharedMaterial = Usual;
        GiveLetters();
    }

    /// <summary>Gives the texture with the letters to a material that has no texture yet.</summary>
    private void GiveLetters()
    {
        if (SharedMaterial is { MainTexture: null } look) look.MainTexture = GlyphAtlas.Texture;
    }

    protected override void BuildMesh(Mesh mesh)
    {
        var face = font ?? Font.Default;
        var inner = Inner;
        Layout.Compose(text, face, settings);
        var size = settings.autoSize ? FittingSize(face, inner.Size) : settings.fontSize;
        Layout.Wrap(face, settings, size, settings.wrapping ? inner.width : 0);
        rendered = (size, Layout.Width, Layout.Height, Layout.Lines.Count);
        links = Layout.Links.Count == 0 ? [] : [.. Layout.Links];
        atlasVersion = GlyphAtlas.Version;
        characterCount = TextMesh.Place(Layout, settings, size, inner, ref characters);
        vertexCount = TextMesh.Fill(mesh, Layout, settings, size, characters.AsSpan(0, characterCount), ref vertices);
        mesh.Name = Name;
    }

    protected override void Built() => TextChanged.Raise(this);

    /// <summary>The material for captions that have no material of their own.</summary>
    private Material Usual => (font ?? Font.Default).Material;

    private Rect Inner
    {
        get
        {
            var area = Area;
            var m = settings.margins;
            return new(area.x + m.x, area.y + m.w, MathF.Max(0, area.width - m.x - m.z), MathF.Max(0, area.height - m.y - m.w));
        }
    }

    private (float size, float width, float height, int lines) Fresh()
    {
        Update();
        return rendered;
    }

    private void Set<T>(ref T field, T value) where T : struct
    {
        if (field.Equals(value)) return;
        field = value;
        MarkGeometry();
    }

    /// <summary>The size that an automatically sized text takes when there is enough room.</summary>
    private float LargestFitting => MathF.Max(settings.minSize, MathF.Min(settings.maxSize, LargestSize));

    private float FittingSize(Font face, Vector2 room)
    {
        var low = settings.minSize;
        var high = LargestFitting;
        if (Fits(high)) return high;
        // Each step halves the range, until the size is known to a quarter of a unit. The number of steps is limited, because a file may
        // hold a senseless size such as minus infinity.
        for (var step = 0; step < 30 && high - low > 0.25f; step++)
        {
            var middle = (low + high) / 2;
            if (Fits(middle)) low = middle;
            else high = middle;
        }
        return low;

        bool Fits(float size)
        {
            Layout.Wrap(face, settings, size, settings.wrapping ? room.x : 0);
            var isTooWide = room.x > 0 && Layout.Width > room.x + TextLayout.Tolerance;
            var isTooHigh = room.y > 0 && Layout.Height > room.y + TextLayout.Tolerance;
            return !Layout.CutWords && !isTooWide && !isTooHigh;
        }
    }
}

/// <summary>A caption in the world.</summary>
public sealed class RichText : RichTextBase;

/// <summary>A caption on a canvas.</summary>
[Needs(typeof(Rectangle))]
public sealed class RichTextUI : RichTextBase;
