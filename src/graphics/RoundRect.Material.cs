using System.Diagnostics.CodeAnalysis;
using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

// The look as a material. Where several fields share one shader value, overriding any of them replaces the source's whole value.
public sealed partial class RoundRect
{
    public const Overrides mask_GradientXYWH = Overrides.gradientPosition | Overrides.gradientSize;
    public const Overrides mask_DisplaceUVCF = Overrides.displaceUV | Overrides.displaceConst | Overrides.displaceFactor;
    public const Overrides mask_ShadowXYSB = Overrides.shadowPosition | Overrides.shadowDeltaSize | Overrides.shadowDeltaBlur;

    private static readonly Shader shader = Shader.Find("KelvoUI/RoundRect")!;

    private static readonly int
        idQuadXYWH = Shader.PropertyId("_QuadXYWH"), idMainTexSt = Shader.PropertyId("_MainTex_ST"),
        idGradientRelative = Shader.PropertyId("_GradientRelative"),
        idGradientColor0 = Shader.PropertyId("_GradientColor0"), idGradientColor1 = Shader.PropertyId("_GradientColor1"),
        idGradientXYWH = Shader.PropertyId("_GradientXYWH"), idGradientAngle = Shader.PropertyId("_GradientAngle"),
        idBorderColor = Shader.PropertyId("_BorderColor"), idBorderRadius = Shader.PropertyId("_BorderRadius"),
        idBorderSize = Shader.PropertyId("_BorderSize"), idBorderBlur = Shader.PropertyId("_BorderBlur"),
        idDisplaceTex = Shader.PropertyId("_DisplaceTex"), idDisplaceUVCF = Shader.PropertyId("_DisplaceUVCF"),
        idShadowColor = Shader.PropertyId("_ShadowColor"), idShadowXYSB = Shader.PropertyId("_ShadowXYSB");

    /// <summary>Makes or refreshes the material. The size grows by how far points may be displaced.</summary>
    public void UpdateMaterial([NotNull] ref Material? mat, Material? src, ref Vector2 size)
    {
        mat = Instance(mat, src);
        var look = src && src.Shader == shader ? new Refinement(src, mat, overrides) : new Refinement(mat, mat, Overrides.all);
        mat.SetVector(idQuadXYWH, new(0, 0, size.x, size.y));
        SetPicture(look);
        SetGradient(look);
        SetBorder(look);
        SetShadow(look);
        size += Vector2.One * (2 * SetDisplacement(look));
    }

    /// <summary>Makes or refreshes the copy with which another object draws the shadow.</summary>
    public static void UpdateShadowMaterial([NotNull] ref Material? mat, Material src)
    {
        mat = Instance(mat, src);
        mat.CopyValuesFrom(src);
        mat.SetKeyword("_GRADIENT_LINEAR", src.IsKeywordEnabled("_GRADIENT_LINEAR"));
        mat.SetKeyword("_GRADIENT_RADIAL", src.IsKeywordEnabled("_GRADIENT_RADIAL"));
        var displace = src.GetVector(idDisplaceUVCF);
        // A constant alone turns this on too. That does no harm, since without a factor it moves nothing.
        mat.SetKeyword("USE_DISPLACE", displace.z != 0 || displace.w != 0);
    }

    /// <summary>Makes the edge at least as soft as a pixel is wide, or it would show steps.</summary>
    internal static void SoftenEdge(Material mat, Vector2 pixel)
    {
        // For a square pixel this is its side, and for a stretched one a mean of both.
        var width = pixel.Magnitude / MathF.Sqrt(2);
        mat.SetFloat(idBorderBlur, Math.Max(mat.GetFloat(idBorderBlur), width));
    }

    private static Material Instance(Material? mat, Material? src)
    {
        if (!mat) mat = src ? new(src) : new(shader);
        mat.Name = InstanceName;
        mat.Flags = hideFlags;
        mat.Shader = shader;
        return mat;
    }

    /// <summary>Overriding the texture also overrides its offset and scale, whatever their own flags say.</summary>
    private void SetPicture(Refinement look)
    {
        if (look.Owns(Overrides.texture))
        {
            look.To.MainTexture = texture;
            look.To.SetVector(idMainTexSt, new(textureSize.x, textureSize.y, texturePosition.x, texturePosition.y));
            return;
        }
        look.To.MainTexture = look.From.MainTexture;
        look.To.SetVector(idMainTexSt, look.From.GetVector(idMainTexSt));
    }

    private void SetGradient(Refinement look)
    {
        look.Set(idGradientColor0, Overrides.gradientColor0, gradientColor0);
        look.Set(idGradientColor1, Overrides.gradientColor1, gradientColor1);
        look.Set(idGradientRelative, Overrides.gradientRelative, gradientRelative ? 1 : 0);
        look.Set(idGradientAngle, Overrides.gradientAngle, gradientAngle);

        var place = look.Owns(mask_GradientXYWH) ? new(0, 0, 1, 1) : look.From.GetVector(idGradientXYWH);
        if (look.Owns(Overrides.gradientPosition))
        {
            place.x = gradientPosition.x;
            place.y = gradientPosition.y;
        }
        if (look.Owns(Overrides.gradientSize))
        {
            place.z = gradientSize.x;
            place.w = gradientSize.y;
        }
        look.To.SetVector(idGradientXYWH, place);

        var own = look.Owns(Overrides.gradientType);
        var linear = own ? gradientType == GradientType.Linear : look.From.IsKeywordEnabled("_GRADIENT_LINEAR");
        var radial = own ? gradientType == GradientType.Radial : look.From.IsKeywordEnabled("_GRADIENT_RADIAL");
        var colorful = !look.To.GetColor(idGradientColor0).SameAs(look.To.GetColor(idGradientColor1));
        look.To.SetKeyword("_GRADIENT_LINEAR", linear && colorful);
        look.To.SetKeyword("_GRADIENT_RADIAL", radial && !linear && colorful);
    }

    private void SetBorder(Refinement look)
    {
        look.Set(idBorderColor, Overrides.borderColor, borderColor);
        look.Set(idBorderRadius, Overrides.borderRadius, borderRadius);
        look.Set(idBorderSize, Overrides.borderSize, borderSize);
        look.Set(idBorderBlur, Overrides.borderBlur, borderBlur);
    }

    private void SetShadow(Refinement look)
    {
        look.Set(idShadowColor, Overrides.shadowColor, shadowColor);
        var shadow = look.Owns(mask_ShadowXYSB) ? default : look.From.GetVector(idShadowXYSB);
        if (look.Owns(Overrides.shadowPosition))
        {
            shadow.x = shadowPosition.x;
            shadow.y = shadowPosition.y;
        }
        if (look.Owns(Overrides.shadowDeltaSize)) shadow.z = shadowDeltaSize;
        if (look.Owns(Overrides.shadowDeltaBlur)) shadow.w = shadowDeltaBlur;
        look.To.SetVector(idShadowXYSB, shadow);
    }

    /// <summary>Returns how far a point may move: by (texture − const) × factor, with a texture between 0 and 1.</summary>
    private float SetDisplacement(Refinement look)
    {
        look.Set(idDisplaceTex, Overrides.displaceTexture, displaceTexture);
        var displace = look.Owns(mask_DisplaceUVCF) ? default : look.From.GetVector(idDisplaceUVCF);
        if (look.Owns(Overrides.displaceUV))
        {
            displace.x = displaceUV.x;
            displace.y = displaceUV.y;
        }
        if (look.Owns(Overrides.displaceConst)) displace.z = displaceConst;
        if (look.Owns(Overrides.displaceFactor)) displace.w = displaceFactor;
        look.To.SetVector(idDisplaceUVCF, displace);
        look.To.SetKeyword("USE_DISPLACE", displace.w != 0);
        return Math.Max(-displace.z * displace.w, (1 - displace.z) * displace.w);
    }

    /// <summary>The fields that count; the source has the rest.</summary>
    private readonly record struct Refinement(Material From, Material To, Overrides Own)
    {
        public bool Owns(Overrides field) => (Own & field) != 0;
        public void Set(int id, Overrides field, float value) => To.SetFloat(id, Owns(field) ? value : From.GetFloat(id));
        public void Set(int id, Overrides field, Color value) => To.SetColor(id, Owns(field) ? value : From.GetColor(id));

        public void Set(int id, Overrides field, Texture? value) => To.SetTexture(id, Owns(field) ? value : From.GetTexture(id));
    }
}
