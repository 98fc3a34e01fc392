using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>
/// A family of letters, found by name: "Rounded" for what children read, "OpenSans" for grown-ups, or a font file of the resources.
/// What it lacks comes from its fallbacks, then from the system's fonts.
/// </summary>
public sealed class Font : EngineObject
{
    private static readonly Dictionary<string, Font> BuiltIn = new(StringComparer.OrdinalIgnoreCase)
    {
        ["Rounded"] = new("Rounded", "OpenSans-Bold", "OpenSans-ExtraBold", 0.042f, barsCapitalI: true),
        ["OpenSans"] = new("OpenSans", "OpenSans-Regular", "OpenSans-Bold", 0),
    };

    private readonly Lazy<FontFace> regular, bold;
    private Material? material;

    private Font(string name, string regular, string bold, float rounding, bool barsCapitalI = false)
    {
        Name = name;
        this.regular = new(() => new(Embedded(regular), rounding) { BarsCapitalI = barsCapitalI });
        this.bold = new(() => new(Embedded(bold), rounding) { BarsCapitalI = barsCapitalI });
    }

    private Font(AssetFile file)
    {
        using var data = SKData.CreateCopy(file.Bytes());
        var face = new FontFace(SKTypeface.FromData(data) ?? throw new FormatException("this is no font"));
        regular = new(() => face);
        bold = regular;
    }

    public static Font Default => BuiltIn["Rounded"];

    /// <summary>The fonts that are asked in order for letters that this one lacks.</summary>
    public List<Font> Fallbacks { get; } = [];

    /// <summary>The plain look. All materials of a font share its letters.</summary>
    public Material Material
    {
        get
        {
            if (material is not { Alive: true })
                material = new Material(RichTextBase.ShaderName) { Name = Name, MainTexture = GlyphAtlas.Texture };
            return material;
        }
    }

    /// <summary>Finds a font by name, else by path below the resources; null when unknown.</summary>
    public static Font? Find(string name) => BuiltIn.GetValueOrDefault(name) ?? Assets.Load<Font>(name);

    /// <summary>The looks whose name begins with the font's.</summary>
    public Material[] Materials =>
        [Material, .. Assets.LoadAll<Material>("Fonts").Where(m => m.Name.StartsWith(Name, StringComparison.OrdinalIgnoreCase))];

    /// <summary>Draws letters before a text needs them; the very first also brings the typeface and the letters' texture.</summary>
    public void Prepare(string letters)
    {
        foreach (var letter in letters) FaceFor(letter, heavy: false).Of(letter);
        GlyphAtlas.Texture.Upload();
    }

    internal FontFace Face(bool heavy) => (heavy ? bold : regular).Value;

    /// <summary>The face that has the letter; this font's own when none has it.</summary>
    internal FontFace FaceFor(int character, bool heavy)
    {
        var own = Face(heavy);
        if (own.Has(character) || IsSpace(character)) return own;
        foreach (var other in Fallbacks)
            if (other.Face(heavy).Has(character)) return other.Face(heavy);
        return SystemFonts.For(character) ?? own;
    }

    private static bool IsSpace(int character) => character <= char.MaxValue && char.IsWhiteSpace((char)character);

    private static SKTypeface Embedded(string name)
    {
        using var stream = typeof(Font).Assembly.GetManifestResourceStream(name + ".ttf");
        return SKTypeface.FromStream(stream);
    }

    [ModuleInitializer]
    internal static void Register()
    {
        AssetKinds.Register(".ttf", f => new Font(f));
        AssetKinds.Register(".otf", f => new Font(f));
        ValueReaders.Register((node, _) => Find(node.Text ?? "") ?? throw node.Error($"there is no font \"{node.Text}\""));
    }
}
