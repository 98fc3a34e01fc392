using System.Diagnostics.CodeAnalysis;
using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

// The look as a material. Values that several fields share leave the source's behind as soon as one of the fields counts.
public sealed partial class RoundRect
{
    private const Overrides mask_GradientXYWH = Overrides.gradientPosition | Overrides.gradientSize;
    private const Overrides mask_DisplaceUVCF = Overrides.displaceUV | Overrides.displaceConst | Overrides.displaceFactor;
    private const Overrides mask_ShadowXYSB = Overrides.shadowPosition | Overrides.shadowDeltaSize | Overrides.shadowDeltaBlur;

    private static readonly Shader shader = Shader.Find("KelvoUI/RoundRect")!;

    private static readonly int
        id_QuadXYWH = Shader.PropertyId("_QuadXYWH"), id_MainTex_ST = Shader.PropertyId("_MainTex_ST"), id_GradientRelative = Shader.PropertyId("_GradientRelative"),
        id_GradientColor0 = Shader.PropertyId("_GradientColor0"), id_GradientColor1 = Shader.PropertyId("_GradientColor1"),
        id_GradientXYWH = Shader.PropertyId("_GradientXYWH"), id_GradientAngle = Shader.PropertyId("_GradientAngle"),
        id_BorderColor = Shader.PropertyId("_BorderColor"), id_BorderRadius = Shader.PropertyId("_BorderRadius"),
        id_BorderSize = Shader.PropertyId("_BorderSize"), id_BorderBlur = Shader.PropertyId("_BorderBlur"),
        id_DisplaceTex = Shader.PropertyId("_DisplaceTex"), id_DisplaceUVCF = Shader.PropertyId("_DisplaceUVCF"),
        id_ShadowColor = Shader.PropertyId("_ShadowColor"), id_ShadowXYSB = Shader.PropertyId("_ShadowXYSB");

    /// <summary>Makes or refreshes the material. The size grows by how far points may be displaced.</summary>
    public void UpdateMaterial([NotNull] ref Material? mat, Material? src, ref Vector2 size)
    {
        mat = Instance(mat, src);
        var look = src && src.Shader == shader ? new Refinement(src, mat, overrides) : new Refinement(mat, mat, Overrides.all);
        mat.SetVector(id_QuadXYWH, new(0, 0, size.x, size.y));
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
        var displace = src.GetVector(id_DisplaceUVCF);
        mat.SetKeyword("USE_DISPLACE", displace.z != 0 || displace.w != 0);
    }

    private static Material Instance(Material? mat, Material? src)
    {
        if (!mat) mat = src ? new(src) : new(shader);
        (mat.Name, mat.Flags, mat.Shader) = (InstanceName, hideFlags, shader);
        return mat;
    }

    /// <summary>The texture brings its place along, whatever their own flags say.</summary>
    private void SetPicture(Refinement look)
    {
        var own = look.Owns(Overrides.texture);
        look.To.MainTexture = own ? texture : look.From.MainTexture;
        look.To.SetVector(id_MainTex_ST, own ? new(textureSize.x, textureSize.y, texturePosition.x, texturePosition.y) : look.From.GetVector(id_MainTex_ST));
    }

    private void SetGradient(Refinement look)
    {
        look.Set(id_GradientColor0, Overrides.gradientColor0, gradientColor0);
        look.Set(id_GradientColor1, Overrides.gradientColor1, gradientColor1);
        look.Set(id_GradientRelative, Overrides.gradientRelative, gradientRelative ? 1 : 0);
        look.Set(id_GradientAngle, Overrides.gradientAngle, gradientAngle);

        var place = look.Owns(mask_GradientXYWH) ? new(0, 0, 1, 1) : look.From.GetVector(id_GradientXYWH);
        if (look.Owns(Overrides.gradientPosition)) (place.x, place.y) = (gradientPosition.x, gradientPosition.y);
        if (look.Owns(Overrides.gradientSize)) (place.z, place.w) = (gradientSize.x, gradientSize.y);
        look.To.SetVector(id_GradientXYWH, place);

        var own = look.Owns(Overrides.gradientType);
        var linear = own ? gradientType == GradientType.Linear : look.From.IsKeywordEnabled("_GRADIENT_LINEAR");
        var radial = own ? gradientType == GradientType.Radial : look.From.IsKeywordEnabled("_GRADIENT_RADIAL");
        var colorful = !look.To.GetColor(id_GradientColor0).SameAs(look.To.GetColor(id_GradientColor1));
        look.To.SetKeyword("_GRADIENT_LINEAR", linear && colorful);
        look.To.SetKeyword("_GRADIENT_RADIAL", radial && !linear && colorful);
    }

    private void SetBorder(Refinement look)
    {
        look.Set(id_BorderColor, Overrides.borderColor, borderColor);
        look.Set(id_BorderRadius, Overrides.borderRadius, borderRadius);
        look.Set(id_BorderSize, Overrides.borderSize, borderSize);
        look.Set(id_BorderBlur, Overrides.borderBlur, borderBlur);
    }

    private void SetShadow(Refinement look)
    {
        look.Set(id_ShadowColor, Overrides.shadowColor, shadowColor);
        var shadow = look.Owns(mask_ShadowXYSB) ? default : look.From.GetVector(id_ShadowXYSB);
        if (look.Owns(Overrides.shadowPosition)) (shadow.x, shadow.y) = (shadowPosition.x, shadowPosition.y);
        if (look.Owns(Overrides.shadowDeltaSize)) shadow.z = shadowDeltaSize;
        if (look.Owns(Overrides.shadowDeltaBlur)) shadow.w = shadowDeltaBlur;
        look.To.SetVector(id_ShadowXYSB, shadow);
    }

    /// <summary>Answers how far a point may move.</summary>
    private float SetDisplacement(Refinement look)
    {
        look.To.SetTexture(id_DisplaceTex, look.Owns(Overrides.displaceTexture) ? displaceTexture : look.From.GetTexture(id_DisplaceTex));
        var displace = look.Owns(mask_DisplaceUVCF) ? default : look.From.GetVector(id_DisplaceUVCF);
        if (look.Owns(Overrides.displaceUV)) (displace.x, displace.y) = (displaceUV.x, displaceUV.y);
        if (look.Owns(Overrides.displaceConst)) displace.z = displaceConst;
        if (look.Owns(Overrides.displaceFactor)) displace.w = displaceFactor;
        look.To.SetVector(id_DisplaceUVCF, displace);
        look.To.SetKeyword("USE_DISPLACE", displace.w != 0);
        return Math.Max(-displace.z * displace.w, (1 - displace.z) * displace.w);
    }

    /// <summary>The fields that count; the source has the rest.</summary>
    private readonly record struct Refinement(Material From, Material To, Overrides Own)
    {
        public bool Owns(Overrides field) => (Own & field) != 0;
        public void Set(int id, Overrides field, float value) => To.SetFloat(id, Owns(field) ? value : From.GetFloat(id));
        public void Set(int id, Overrides field, Color value) => To.SetColor(id, Owns(field) ? value : From.GetColor(id));
    }
}
