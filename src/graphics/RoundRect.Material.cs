using System.Diagnostics.CodeAnalysis;
using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

// This file writes the look into a material. Some fields share one vector of the shader, such as the position, size and blur of the shadow.
// When only some of these fields are overridden, the others get default values, and not the values of the source material.
public sealed partial class RoundRect
{
    public const Overrides mask_GradientXYWH = Overrides.gradientPosition | Overrides.gradientSize;
    public const Overrides mask_DisplaceUVCF = Overrides.displaceUV | Overrides.displaceConst | Overrides.displaceFactor;
    public const Overrides mask_ShadowXYSB = Overrides.shadowPosition | Overrides.shadowDeltaSize | Overrides.shadowDeltaBlur;

    private static readonly Shader shader = Shader.Find("KelvoUI/RoundRect")!;

    /// <summary>What rectangles in the interface show until they make materials of their own.</summary>
    internal static Material Plain { get; } = new(shader);

    private static readonly int
        idQuadXYWH = Shader.PropertyId("_QuadXYWH"), idMainTexSt = Shader.PropertyId("_MainTex_ST"),
        idGradientRelative = Shader.PropertyId("_GradientRelative"),
        idGradientColor0 = Shader.PropertyId("_GradientColor0"), idGradientColor1 = Shader.PropertyId("_GradientColor1"),
        idGradientXYWH = Shader.PropertyId("_GradientXYWH"), idGradientAngle = Shader.PropertyId("_GradientAngle"),
        idBorderColor = Shader.PropertyId("_BorderColor"), idBorderRadius = Shader.PropertyId("_BorderRadius"),
        idBorderSize = Shader.PropertyId("_BorderSize"), idBorderBlur = Shader.PropertyId("_BorderBlur"),
        idDisplaceTex = Shader.PropertyId("_DisplaceTex"), idDisplaceUVCF = Shader.PropertyId("_DisplaceUVCF"),
        idShadowColor = Shader.PropertyId("_ShadowColor"), idShadowXYSB = Shader.PropertyId("_ShadowXYSB");

    /// <summary>
    /// Makes the material, or changes it when there is one already. Displaced points may lie outside the rectangle, so
    /// <paramref name="size"/> grows by the largest displacement on each side.
    /// </summary>
    public void UpdateMaterial([NotNull] ref Material? mat, Material? src, ref Vector2 size)
    {
        mat = Instance(mat, src);
        // Only a source with the same shader has values to copy. Without such a source, this object overrides all values, and From is never
        // read.
        var hasValues = src && src.Shader == shader;
        var look = new Refinement(From: hasValues ? src! : mat, To: mat, Own: hasValues ? overrides : Overrides.all);
        mat.SetVector(idQuadXYWH, new(0, 0, size.x, size.y));
        SetPicture(look);
        SetGradient(look);
        SetBorder(look);
        SetShadow(look);
        var reach = SetDisplacement(look);
        size += Vector2.One * (2 * reach);
    }

    /// <summary>
    /// Copies the look into the material with which another object draws the shadow. The shadow fades together with the figure, whose alpha
    /// is <paramref name="alpha"/>.
    /// </summary>
    public static void UpdateShadowMaterial([NotNull] ref Material? mat, Material src, float alpha)
    {
        mat = Instance(mat, src);
        mat.CopyValuesFrom(src);
        var shadow = src.GetColor(idShadowColor);
        mat.SetColor(idShadowColor, shadow.WithAlpha(shadow.a * alpha));
        mat.SetKeyword("_GRADIENT_LINEAR", src.IsKeywordEnabled("_GRADIENT_LINEAR"));
        mat.SetKeyword("_GRADIENT_RADIAL", src.IsKeywordEnabled("_GRADIENT_RADIAL"));
        var displace = src.GetVector(idDisplaceUVCF);
        // Here z is the constant and w is the factor of the displacement. As in older builds, a constant without a factor also sets the
        // keyword, although nothing is displaced then.
        mat.SetKeyword("USE_DISPLACE", displace.z != 0 || displace.w != 0);
    }

    /// <summary>Makes the soft edge at least one pixel wide, so that the edge shows no steps.</summary>
    internal static void SoftenEdge(Material mat, Vector2 pixel)
    {
        // For a square pixel this is the length of a side, and for a stretched pixel a mean of both sides.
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

        var place = look.OwnsAnyOf(mask_GradientXYWH) ? new(0, 0, 1, 1) : look.From.GetVector(idGradientXYWH);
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
        // Between two equal colours a gradient would only cost time.
        var colorsDiffer = !look.To.GetColor(idGradientColor0).SameAs(look.To.GetColor(idGradientColor1));
        look.To.SetKeyword("_GRADIENT_LINEAR", linear && colorsDiffer);
        look.To.SetKeyword("_GRADIENT_RADIAL", radial && !linear && colorsDiffer);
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
        var shadow = look.OwnsAnyOf(mask_ShadowXYSB) ? default : look.From.GetVector(idShadowXYSB);
        if (look.Owns(Overrides.shadowPosition))
        {
            shadow.x = shadowPosition.x;
            shadow.y = shadowPosition.y;
        }
        if (look.Owns(Overrides.shadowDeltaSize)) shadow.z = shadowDeltaSize;
        if (look.Owns(Overrides.shadowDeltaBlur)) shadow.w = shadowDeltaBlur;
        look.To.SetVector(idShadowXYSB, shadow);
    }

    /// <summary>
    /// Returns how far the outline can move outwards at most. It moves by (texture − const) × factor, and the texture lies between 0 and 1.
    /// </summary>
    private float SetDisplacement(Refinement look)
    {
        look.Set(idDisplaceTex, Overrides.displaceTexture, displaceTexture);
        var displace = look.OwnsAnyOf(mask_DisplaceUVCF) ? default : look.From.GetVector(idDisplaceUVCF);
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

    /// <summary>
    /// Writes values into the material <paramref name="To"/>. Fields that are named in <paramref name="Own"/> get the given value, and all
    /// other fields are copied from the material <paramref name="From"/>.
    /// </summary>
    private readonly record struct Refinement(Material From, Material To, Overrides Own)
    {
        public bool Owns(Overrides field) => (Own & field) == field;
        public bool OwnsAnyOf(Overrides fields) => (Own & fields) != 0;
        public void Set(int id, Overrides field, float value) => To.SetFloat(id, Owns(field) ? value : From.GetFloat(id));
        public void Set(int id, Overrides field, Color value) => To.SetColor(id, Owns(field) ? value : From.GetColor(id));

        public void Set(int id, Overrides field, Texture? value) => To.SetTexture(id, Owns(field) ? value : From.GetTexture(id));
    }
}
