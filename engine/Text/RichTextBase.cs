namespace Kelvo.Engine;

/// <summary>Holds what captions in the world and in the interface have in common.</summary>
public abstract class RichTextBase : Graphic, IText
{
    public const string ShaderName = "text", MobileShaderName = "text mobile";

    /// <summary>Larger letters than this fit on no screen.</summary>
    private const float LargestSize = 10000;

    private static readonly List<RichTextBase> enabled = [];
    private static readonly TextLayout Layout = new();

    private readonly TextSettings settings = new();
    private string text = "";
    private Font? font;
    private TextCharacter[] characters = [];
    private Vector3[] vertices = [];
    private string[] links = [];
    private int characterCount, vertexCount, atlasVersion;
    private (float size, float width, float height, int lines) rendered;

    static RichTextBase() => Statics.Begin(() =>
    {
        enabled.Clear();
        TextChanged = null;
        DrawingStep.Layout += FollowAtlas;
    });

    /// <summary>Raised after every rebuild of any caption, also after rebuilds that listeners cause.</summary>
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

    /// <summary>The font; null means the usual one.</summary>
    [Authored]
    public Font? Font
    {
        get => font;
        set
        {
            if (font == value) return;
            // The old font takes its own look with it; any other look stays.
            if (SharedMaterial == (font ?? Font.Default).Material) SharedMaterial = null;
            font = value;
            MarkMaterial();
            MarkGeometry();
        }
    }

    /// <summary>The size in units of the world or the canvas.</summary>
    [Authored] public float FontSize { get => settings.fontSize; set => Set(ref settings.fontSize, value); }
    [Authored] public override Color Color { get => settings.color; set => Set(ref settings.color, value); }
    [Authored] public TextAlignment Alignment { get => settings.alignment; set => Set(ref settings.alignment, value); }
    [Authored] public bool Wrapping { get => settings.wrapping; set => Set(ref settings.wrapping, value); }

    /// <summary>Tags show as they stand while this is off.</summary>
    [Authored] public bool RichText { get => settings.richText; set => Set(ref settings.richText, value); }

    /// <summary>The largest size between <see cref="MinSize"/> and <see cref="MaxSize"/> at which the text fits.</summary>
    [Authored] public bool AutoSize { get => settings.autoSize; set => Set(ref settings.autoSize, value); }
    [Authored] public float MinSize { get => settings.minSize; set => Set(ref settings.minSize, value); }
    [Authored] public float MaxSize { get => settings.maxSize; set => Set(ref settings.maxSize, value); }

    /// <summary>The spacing in hundredths of the font size.</summary>
    [Authored] public float CharacterSpacing { get => settings.characterSpacing; set => Set(ref settings.characterSpacing, value); }

    /// <summary>The spacing in hundredths of the font size.</summary>
    [Authored] public float LineSpacing { get => settings.lineSpacing; set => Set(ref settings.lineSpacing, value); }

    /// <summary>The margins are left, top, right, bottom.</summary>
    [Authored] public Vector4 Margins { get => settings.margins; set => Set(ref settings.margins, value); }

    /// <summary>The box in which a caption without a rectangle wraps and aligns its lines; 0 has no limit.</summary>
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

    /// <summary>The size in use, which <see cref="AutoSize"/> may have chosen.</summary>
    public float RenderedSize => Fresh().size;
    public float RenderedWidth => Fresh().width;
    public float RenderedHeight => Fresh().height;
    public int LineCount => Fresh().lines;

    /// <summary>The width without any wrapping.</summary>
    public float PreferredWidth => Measure(0).x;

    /// <summary>The height when the lines are as wide as the caption.</summary>
    public float PreferredHeight => Measure(Inner.width).y;

    /// <summary>The box of the letters in own units.</summary>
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
    /// Four corners a visible character. Change them and call <see cref="PushVertices"/>; they hold until the next rebuild.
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
        Layout.Wrap(face, settings, settings.fontSize, settings.wrapping ? width : 0);
        var m = settings.margins;
        return new(Layout.Width + m.x + m.z, Layout.Height + m.y + m.w);
    }

    /// <summary>The id of the link under a pixel; null beside all links.</summary>
    public string? LinkAt(Vector2 screen, Camera? camera = null)
    {
        var eye = camera ?? OnlyFor ?? Camera.Main;
        if (eye?.PointOn(Transform, screen) is not { } p) return null;
        foreach (ref readonly var c in Characters)
            if (c.Link >= 0 && Covers(c, p)) return links[c.Link];
        return null;
    }

    /// <summary>The point is within the character's width and its line's height.</summary>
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

    internal override void Prepare(Camera camera) => GiveLetters();

    protected override void UpdateMaterial()
    {
        if (!SharedMaterial) SharedMaterial = (font ?? Font.Default).Material;
        GiveLetters();
    }

    /// <summary>A material assigned from elsewhere does not have the letters' texture yet.</summary>
    private void GiveLetters()
    {
        if (SharedMaterial is { MainTexture: null } look) look.MainTexture = GlyphAtlas.Texture;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        enabled.Add(this);
        if (atlasVersion != GlyphAtlas.Version) MarkGeometry();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        enabled.Remove(this);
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

    private float FittingSize(Font face, Vector2 room)
    {
        var low = settings.minSize;
        var high = MathF.Max(low, MathF.Min(settings.maxSize, LargestSize));
        if (Fits(high)) return high;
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
            var isTooWide = room.x > 0 && Layout.Width > room.x + 0.01f;
            var isTooHigh = room.y > 0 && Layout.Height > room.y + 0.01f;
            return !Layout.CutWords && !isTooWide && !isTooHigh;
        }
    }

    /// <summary>When the letters' texture has grown, all captions need new texture coordinates.</summary>
    private static void FollowAtlas()
    {
        // Listeners may switch captions on and off, which an enumeration would not survive.
        for (var i = 0; i < enabled.Count; i++)
            if (enabled[i].atlasVersion != GlyphAtlas.Version) enabled[i].Rebuild();
    }
}

/// <summary>A caption in the world: a renderer like any other.</summary>
public sealed class RichText : RichTextBase;

/// <summary>A caption on a canvas.</summary>
[Needs(typeof(Rectangle))]
public sealed class RichTextUI : RichTextBase;
