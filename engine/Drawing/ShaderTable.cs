namespace Kelvo.Engine;

/// <summary>One shader: a source file, the switches that are on in the file, and the declared properties.</summary>
internal sealed record ShaderRow(string Name, string Source, string Switches, string Properties)
{
    /// <summary>The queue of materials that set none themselves, see <see cref="Material.Queue"/>.</summary>
    public int Queue { get; init; } = 2500;
    public int Passes { get; init; } = 1;
    public Blend Blend { get; init; }
    public bool WritesDepth { get; init; }

    /// <summary>
    /// When this is true, things are brighter near the light. The global values "_LightPosSize" and "_LightColor" describe the only light.
    /// </summary>
    public bool TakesLight { get; init; }

    /// <summary>Switches that a material may turn on.</summary>
    public string[] Keywords { get; init; } = [];

    /// <summary>
    /// With one of these keywords on, cameras draw pass 1 and then pass 2 instead of pass 0. Pass 1 draws the outlines and shadows of all
    /// letters, so that none of them covers a neighbouring letter.
    /// </summary>
    public string[] LayeredBy { get; init; } = [];
}

/// <summary>
/// Lists every shader by its exact name. Some shaders have several names, because code and materials use all of them. The properties have
/// four forms: "name=default" is a number or vector, "name" a texture, "name=_other" a second name for another property, and "@name" a
/// value that the engine fills in while drawing.
/// </summary>
internal static class ShaderTable
{
    private const string White = "1,1,1,1", Zero = "0,0,0,0", Everywhere = "-1e6,-1e6,2e6,2e6";
    private const string TextureAndColor = $"_MainTex _Color={White}", Hsv = "_H=0 _S=0 _V=0";
    private const string Outline = "_OutlineColor=0,0,0,1 _OutlineSize=2 @_MainTex_Size @MeshBox";

    private static readonly string[] VectorKeywords = ["VECTOR_ON"];

    public static Dictionary<string, ShaderRow> Rows { get; } = new[]
    {
        Uber(), Pictures(), Painter(), CutLines(), Vectors(), RoundRect(), Texts(), Colouring(), Tracing(), Water(), Shadows(),
        VertexColours(),
    }.SelectMany(group => group).ToDictionary(row => row.Name);

    private static IEnumerable<ShaderRow> Uber()
    {
        (string name, string switches, string properties)[] kinds =
        [
            ("Blend: Alpha", "", ""), ("Color: Silhouette Alpha", "SILHOUETTE", ""), ("Color: HSV", "HSV", Hsv),
            ("Compose: Outline", "OUTLINE", Outline + " _Use8Samples=0"),
        ];
        foreach (var alpha in (string[])["RGBA", "RGB+A"])
            foreach (var colors in (string[])["T", "TC", "TV", "TVC"])
                foreach (var (kind, switches, properties) in kinds)
                {
                    List<string> on = [switches], has = ["_MainTex", properties];
                    if (alpha == "RGB+A") { on.Add("ALPHA_TEX"); has.Add("_MainTex_Alpha"); }
                    // Images, lines and particles have their colours in the mesh, and keep these colours when they get an outline.
                    if (colors.Contains('V') || switches == "OUTLINE") on.Add("VERTEX_COLOR");
                    if (colors.Contains('C')) { on.Add("COLOR"); has.Add($"_Color={White}"); }
                    // Ordinary pictures have the shader "RGBA/TC". When such a picture is cut up, the pieces may get an alpha map.
                    if (alpha == "RGBA" && colors == "TC") { on.Add("ALPHA_MAP"); has.Add("_AlphaMap"); }
                    yield return new($"KelvoUber/{alpha}/{colors}/{kind}", "picture", string.Join(' ', on),
                        string.Join(' ', has))
                    { TakesLight = true };
                }
    }

    private static IEnumerable<ShaderRow> Pictures() =>
    [
        new("Unlit/AlphaSelfIllumWithFade", "picture", "COLOR ALPHA_MAP", TextureAndColor + " _AlphaMap"),
        new("Unlit/TintedTextureShader", "picture", "COLOR", TextureAndColor),
        new("Unlit/AndroidTransparentTovan", "picture", "ADDED", "_MainTex _Color=0,0,0,1"),
        new("BlendMode/Darken", "picture", "COLOR DARKEN AS_IS", TextureAndColor) { Blend = Blend.Darken },
        new("glow", "picture", "COLOR GLOW", TextureAndColor + " _Additivity=0 _AlphaScale=1"),
        new("accumulate", "picture", "COLOR GLOW TRAIL", TextureAndColor + " _Additivity=0 _AlphaScale=1"),
        new("hue", "picture", "COLOR HSV", $"{TextureAndColor} {Hsv}"),
        new("outline", "picture", "COLOR OUTLINE INFLUENCE", $"{TextureAndColor} {Outline} _TexInfluence=1"),
        new("tint", "picture", "TINT", $"_MainTex _ColorTint={White}"),
        new("key", "picture", "COLOR TOUCH", TextureAndColor + " _Touch=0"),
        new("puzzle", "picture", "SCALED", "_MainTex scale_Center=1,1,0.5,0.5"),
        new("glass", "picture", "SHIFTED", "_MainTex _OffsetY=0"),
        new("recipe", "picture", "LINE", "_MainTex _Line"),
        new("two colours", "picture", "TWO_COLORS", $"_MainTex _ColorLeft={White} _ColorRight={White} _Slider=0"),
        new("in rectangle", "picture", "IN_RECTANGLE", $"_MainTex _PosSize={Everywhere}"),
        // A rainbow stretched over Everywhere would be far too large.
        new("rainbow", "picture", "IN_RECTANGLE STRETCHED", "_MainTex _PosSize=-100,-100,200,200"),
        new("sprite mask", "picture", "CUT_OUT", "_MainTex"),
        new("food mask", "picture", "FOOD_MASK", "_MainTex _PosScale=0,0,1,1 _ClampU=0"),
        // The hand mask hides all that lies to the right of the first number. At first this is nothing.
        new("hand mask", "picture", "HAND_MASK", "_MainTex _PosScale=1e6,0,1,1"),
    ];

    private static IEnumerable<ShaderRow> Painter() =>
    [
        new("Painter/CanvasTransparentShader", "picture", "COLOR", TextureAndColor),
        new("Painter/PaintShader", "picture", "COLOR", TextureAndColor),
        new("Painter/EraseShader", "picture", "COLOR", TextureAndColor) { Blend = Blend.Erase },
        new("Painter/CanvasSolidShader", "picture", "COLOR", TextureAndColor) { Blend = Blend.Opaque },
    ];

    private static IEnumerable<ShaderRow> CutLines()
    {
        var properties = "_MainTex @MeshBox LineTexWidth=1,1,0,0";
        for (var lines = 1; lines <= 3; lines++)
        {
            var suffix = lines == 1 ? "" : lines.ToString();
            properties +=
                $" _MaskedTex{suffix} @_MaskedTex{suffix}_Size _MaskedColor{suffix}={White} _Angle{suffix}=0 _PosScale{suffix}=0,0,1,1";
            yield return new($"Custom/MaskedTextures_A_AlphaCut{lines}", "cutlines", $"LINES{lines}", properties);
        }
        yield return new("Custom/MaskedTextures_A_Pizza_AlphaCut2", "cutlines", "FROM_CENTER",
            "_MainTex @MeshBox _MaskedTex @_MaskedTex_Size _MaskedTex2 @_MaskedTex2_Size _Angle=0 _Angle2=0 _Angle1Active=0 "
                + "_Angle2Active=0");
    }

    private static IEnumerable<ShaderRow> Vectors()
    {
        const string own = "_MainTex _Alpha=1", masked = $"{own} _MaskTex _PosSize={Everywhere}";
        foreach (var kind in (string[])["Complex", "LinearAtlas"])
        {
            yield return new($"SVG/{kind}/Default", "vector", "", own);
            yield return new($"SVG/{kind}/Alpha", "vector", "", own);
            yield return new($"SVG/{kind}/Mask", "vector", "MASK", masked);
            yield return new($"SVG/{kind}/MaskAlpha", "vector", "MASK", masked);
        }
        yield return new("SVG/Color", "vector", "FLAT", $"{own} _Color={White}");
        yield return new("SVG/Complex/HSV", "vector", "HSV", $"{own} {Hsv}");
        yield return new("SVG/Complex/Colorize", "vector", "COLOR", $"{own} _Color={White}");
        yield return new("SVG/Complex/Mask_Color", "vector", "MASK COLOR", $"{masked} _Color={White}");
        yield return new("gradient mesh", "gradient", "", $"_GradientColor @_GradientColor_Size _Color={White}");
    }

    private static IEnumerable<ShaderRow> RoundRect()
    {
        const string gradient =
            $"_GradientRelative=0 _GradientColor0={White} _GradientColor1={White} _GradientXYWH=0,0,1,1 _GradientAngle=0";
        const string border = "_BorderColor=0,0,0,1 _BorderRadius=0 _BorderSize=0 _BorderBlur=0";
        const string displacement = $"_DisplaceTex _DisplaceUVCF={Zero}";
        const string shadow = $"_ShadowColor={Zero} _ShadowXYSB={Zero}";
        yield return new("KelvoUI/RoundRect", "roundrect", "",
            $"_QuadXYWH=0,0,1,1 _MainTex {gradient} {border} {displacement} {shadow}")
        { Keywords = ["_GRADIENT_LINEAR", "_GRADIENT_RADIAL", "USE_DISPLACE"] };
    }

    private static IEnumerable<ShaderRow> Texts()
    {
        const string face = $"_FaceColor={White} _Color=_FaceColor _FaceTex _FaceDilate=0";
        const string outline = "_OutlineColor=0,0,0,1 _OutlineWidth=0";
        const string underlay =
            "_UnderlayColor=0,0,0,0.5 _UnderlayOffsetX=0 _UnderlayOffsetY=0 _UnderlayDilate=0 _UnderlaySoftness=0";
        foreach (var name in (string[])["text", "text mobile"])
            yield return new(name, "text", "", $"_MainTex @_MainTex_Size {face} {outline} {underlay}")
            { Keywords = ["OUTLINE_ON", "UNDERLAY_ON", "BEVEL_ON"], LayeredBy = ["OUTLINE_ON", "UNDERLAY_ON"], Passes = 3 };
    }

    private static IEnumerable<ShaderRow> Colouring()
    {
        const string filling = $"{TextureAndColor} _PaintingTex _FillingAlpha=1 _PaintingAlpha=1 _ColorR={White}";
        const string zone = $"{TextureAndColor} _ColorR={White} _ColorG={Zero} _ColorB={Zero} _ColorA={Zero} _AA_Size=0.05";
        yield return new("Painter/CanvasMaskedShader", "colouring", "MASKED",
            $"{TextureAndColor} _MaskTex _OffsetSize=0,0,1,1")
        { Keywords = VectorKeywords };
        // Each of these two shaders has two names.
        foreach (var name in (string[])["Custom/FillingShader", "filling"])
            yield return new(name, "colouring", "FILLING", filling) { Keywords = VectorKeywords };
        foreach (var name in (string[])["Custom/UserTexturesNotFound", "zone"])
            yield return new(name, "colouring", "ZONE", zone) { Keywords = ["VECTOR_ON", "VECTOR_AA"] };
    }

    private static IEnumerable<ShaderRow> Tracing() =>
    [
        new("Calligraphy/Color_Depth", "tracing", "", $"_Color={White} _Alpha=1") { WritesDepth = true, Keywords = ["SOFT_EDGE"] },
        new("Calligraphy/UntexturedDot", "tracing", "", $"_Color={White} _Alpha=1"),
        new("Calligraphy/TexturedDot", "tracing", "TEXTURE", $"{TextureAndColor} _Alpha=1"),
    ];

    private static IEnumerable<ShaderRow> Water()
    {
        const string water = $"_WaterTex _Color={White} {Hsv} _FillAmount=0 _FillFade=0.05";
        yield return new("tube", "water", "TUBE",
            $"{water} _Colorization=0 _InflationScale=0 _InflateEnd0=0 _InflateEnd1=0")
        { Keywords = ["PARTIALLY_FILLED", "SOFT_EDGE"] };
        yield return new("drops", "water", "DROPS", $"{water} _WaveAmpl=0 _WavePhase=0") { Keywords = ["PARTIALLY_FILLED", "WAVE_ON"] };
    }

    private static IEnumerable<ShaderRow> Shadows() =>
    [
        new("Shadow2D/Plane", "picture", "COLOR SILHOUETTE", TextureAndColor),
        // While its fade is below 0, a caster draws no shadow. Code sets the fade.
        new("Shadow2D/Caster", "shadow", "CASTER AS_IS",
            $"_MainTex _AlphaMap _MainTex_Alpha _Color={White} _Shadow2D_Fade=-1 _Shadow2D_Letters=0") { Blend = Blend.AlphaMax },
        new("Shadow2D/Filter", "shadow", "AS_IS", $"_Color={White}") { Blend = Blend.ByTargetAlpha },
        new("Shadow2D/AlphaClear", "shadow", "AS_IS", $"_Color={Zero}") { Blend = Blend.AlphaOnly },
        new("blur", "blur", "AS_IS", "_MainTex _Parameter=1,-1,0,0") { Passes = 5, Blend = Blend.Opaque },
    ];

    private static IEnumerable<ShaderRow> VertexColours()
    {
        // These names share one shader. Materials for lines and squares set no water texture. It then counts as white and changes nothing.
        foreach (var name in (string[])["lines", "aquarium", "water line", "squares"])
            yield return new(name, "picture", "COLOR VERTEX_COLOR WATER", TextureAndColor + " _WaterTex");
    }
}
