using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>
/// A font, found by its name. "Rounded" is for children, "OpenSans" is for grown-ups, and other names are font files of the resources.
/// Letters that a font lacks are taken from its fallbacks, and then from the fonts of the computer.
/// </summary>
public sealed class Font : EngineObject
{
    private static readonly Dictionary<string, Font> BuiltIn = new(StringComparer.OrdinalIgnoreCase)
    {
        ["Rounded"] = new("Rounded", "OpenSans-Bold", "OpenSans-ExtraBold", rounding: 0.042f, barsCapitalI: true),
        ["OpenSans"] = new("OpenSans", "OpenSans-Regular", "OpenSans-Bold", rounding: 0),
    };

    private readonly Lazy<FontFace> regular, bold;
    private readonly Lock makingMaterial = new();
    private Material? material;

    /// <param name="rounding">The radius of the letters' corners, as a share of the font size.</param>
    /// <param name="barsCapitalI">Whether the capital I has a bar at each end, so that it does not look like a small l.</param>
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

    /// <summary>When this font lacks a letter, these fonts are tried in their order.</summary>
    public List<Font> Fallbacks { get; } = [];

    /// <summary>The material for captions that have no material of their own.</summary>
    public Material Material
    {
        get
        {
            // Several threads may make captions at the same time, and all captions must share one material.
            lock (makingMaterial)
            {
                if (material is not { Alive: true })
                    material = new Material(RichTextBase.ShaderName) { Name = Name, MainTexture = GlyphAtlas.Texture };
                return material;
            }
        }
    }

    /// <summary>Finds a font by its name, or by its path in the resources. Returns null for an unknown font.</summary>
    public static Font? Find(string name) => BuiltIn.GetValueOrDefault(name) ?? Assets.Load<Font>(name);

    /// <summary>The usual material, and all materials in the folder "Fonts" whose names begin with the name of this font.</summary>
    public Material[] Materials =>
        [Material, .. Assets.LoadAll<Material>("Fonts").Where(m => m.Name.StartsWith(Name, StringComparison.OrdinalIgnoreCase))];

    /// <summary>Draws letters in advance, so that the first text with these letters appears without a delay.</summary>
    public void Prepare(string letters)
    {
        // The first call of FontFace.Of for a letter draws the letter.
        foreach (var letter in letters) FaceFor(letter, isBold: false).Of(letter);
        GlyphAtlas.Texture.Upload();
    }

    internal FontFace Face(bool isBold) => (isBold ? bold : regular).Value;

    /// <summary>Returns the first face that has the letter. When no face has it, returns the face of this font.</summary>
    internal FontFace FaceFor(int character, bool isBold)
    {
        var own = Face(isBold);
        // A space is not drawn, so any font will do.
        if (own.Has(character) || IsSpace(character)) return own;
        foreach (var other in Fallbacks)
            if (other.Face(isBold).Has(character)) return other.Face(isBold);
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
