/*
 * Restyles one rich text caption in a single pass. Work finds the caption on the named object,
 * writes words, colour, size and automatic sizing to the caption itself, and then hands its font
 * material to Dress unless only the text is wanted. Dress sets the face texture and three shader
 * keywords, then walks the Values table, which pairs shader property names with the graph's
 * variables, and writes the bound ones. Nothing is kept between runs, so each run reads the
 * variables afresh.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Sets a caption's words, colour and size and the look of its letters. Values that the graph leaves out stay as they are, but
/// switches that it leaves out are turned off.
/// </summary>
[AlsoNamed("StyleCaption")]
public sealed class XJ_RichTextControls : InstantAction
{
    /// <summary>
    /// CurrentCase comes first and so is the default of an unset FontRegister, which leaves the
    /// words as typed.
    /// </summary>
    public enum fontRegisters { CurrentCase, UpperCase, LowerCase }

    public OwnerVar SceneObject = new();

    /// <summary>
    /// Null and empty text both keep the caption's present words, so this variable cannot blank a
    /// caption.
    /// </summary>
    public Var<string> Text = new();

    /// <summary>True leaves the material of the letters as it is.</summary>
    public Var<bool> setOnlyText = new();
    public fontRegisters FontRegister;
    public Var<Color> ColorVertex = new();
    public Var<float> FontSize = new();
    public Var<bool> AutoSize = new();

    public Var<Color> FaceColor = new();
    public Var<float> FaceDilate = new();

    public Var<bool> OutlineEnabled = new();
    public Var<Color> OutlineColor = new();
    public Var<float> OutlineThickness = new();

    public Var<bool> UnderlayEnabled = new();
    public Var<Color> UnderlayColor = new();
    public Var<float> OffsetX = new(), OffsetY = new(), UnderlayDilate = new(), UnderlaySoftness = new();

    public Var<bool> UseSurface = new();
    public Var<Texture?> FaceTexture = new();
    public Var<Vector2> Tiling = new(), Offset = new();

    // Bevel and light are stored in the material, but not drawn.
    public Var<bool> UseBevel = new();
    public Var<float> Bevel = new(), BevelOffset = new(), BevelWidth = new(), BevelClamp = new(), BevelRoundness = new(),
        LightAngle = new();
    public Var<float> SpecularPower = new(), Reflectivity = new(), Diffuse = new(), Ambient = new(), BumpOutline = new(), BumpFace = new();
    public Var<Color> SpecularColor = new(), ReflectFaceColor = new(), ReflectOutlineColor = new();
    public Var<Texture?> BumpMap = new(), Cube = new();
    public Var<Vector3> EnvMatrixRotation = new();

    /// <summary>
    /// A new entry must hold a float, a Color, a Vector3 or a texture. Dress picks the setter by
    /// the value's runtime type, and anything else, such as an int, would end up in the texture
    /// case as null.
    /// </summary>
    private (string property, Variable value)[] Values =>
    [
        ("_FaceColor", FaceColor), ("_FaceDilate", FaceDilate), ("_OutlineColor", OutlineColor), ("_OutlineWidth", OutlineThickness),
        ("_UnderlayColor", UnderlayColor), ("_UnderlayOffsetX", OffsetX), ("_UnderlayOffsetY", OffsetY),
        ("_UnderlayDilate", UnderlayDilate), ("_UnderlaySoftness", UnderlaySoftness),
        ("_Bevel", Bevel), ("_BevelOffset", BevelOffset), ("_BevelWidth", BevelWidth), ("_BevelClamp", BevelClamp),
        ("_BevelRoundness", BevelRoundness), ("_LightAngle", LightAngle), ("_SpecularColor", SpecularColor),
        ("_SpecularPower", SpecularPower), ("_Reflectivity", Reflectivity), ("_Diffuse", Diffuse), ("_Ambient", Ambient),
        ("_BumpMap", BumpMap), ("_BumpOutline", BumpOutline), ("_BumpFace", BumpFace), ("_Cube", Cube),
        ("_ReflectFaceColor", ReflectFaceColor), ("_ReflectOutlineColor", ReflectOutlineColor), ("_EnvMatrixRotation", EnvMatrixRotation),
    ];

    protected override void Work()
    {
        if (SceneObject.Get<RichTextBase>() is not { } caption) return;
        if (Text.Value is { Length: > 0 } words) caption.Text = InCase(words);
        if (ColorVertex.Bound) caption.Color = ColorVertex.Value;
        if (FontSize.Bound) caption.FontSize = FontSize.Value;
        // Written without a Bound check, unlike the size above, because a switch that is left out
        // counts as off.
        caption.AutoSize = AutoSize.Value;
        if (!setOnlyText.Value) Dress(caption.FontMaterial);
    }

    /// <summary>
    /// The invariant rules give the same letters under every system language: "i" becomes "I" even
    /// where Turkish rules would give a dotted capital.
    /// </summary>
    private string InCase(string words) => FontRegister switch
    {
        fontRegisters.UpperCase => words.ToUpperInvariant(),
        fontRegisters.LowerCase => words.ToLowerInvariant(),
        _ => words,
    };

    private void Dress(Material material)
    {
        // A bound variable that holds null still gets in and empties the texture slot. With
        // UseSurface off, an earlier texture stays in place.
        if (UseSurface.Value && FaceTexture.Bound)
        {
            material.SetTexture("_FaceTex", FaceTexture.Value);
            // A picture that is tiled or shifted goes on beyond its edges.
            if (Tiling.Bound || Offset.Bound) FaceTexture.Value?.Wrap = TextureWrap.Repeat;
            if (Tiling.Bound) material.SetTextureScale("_FaceTex", Tiling.Value);
            if (Offset.Bound) material.SetTextureOffset("_FaceTex", Offset.Value);
        }
        material.SetKeyword("OUTLINE_ON", OutlineEnabled.Value);
        material.SetKeyword("UNDERLAY_ON", UnderlayEnabled.Value);
        material.SetKeyword("BEVEL_ON", UseBevel.Value);
        // Bound numbers and colours are stored even when their keyword is off, so an
        // OutlineThickness of 0.2 is written while OutlineEnabled is false.
        foreach (var (property, value) in Values.Where(entry => entry.value.Bound))
            switch (value.Boxed)
            {
                case float number: material.SetFloat(property, number); break;
                case Color color: material.SetColor(property, color); break;
                // The material takes four components, so (0, 90, 0) is stored as (0, 90, 0, 0).
                case Vector3 v: material.SetVector(property, new(v.x, v.y, v.z, 0)); break;
                // A texture can also be null.
                case var texture: material.SetTexture(property, texture as Texture); break;
            }
    }
}
