using System.Diagnostics.CodeAnalysis;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.Legacy.ToolKit;

// Turns the look into what is drawn: a material and one quad, on which the shader paints the whole figure.
public sealed partial class RoundRect
{
    private const string InstanceName = "RoundRect (Instance)";
    private const ObjectFlags hideFlags = ObjectFlags.HideAndDontSave;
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

    /// <summary>Whether a material or mesh was made here.</summary>
    public static bool Dependent([NotNullWhen(true)] EngineObject? obj) => obj && obj.Flags == hideFlags;

    /// <summary>Makes or refreshes the material. The size grows by how far points may be displaced.</summary>
    public void UpdateMaterial([NotNull] ref Material? mat, Material? src, ref Vector2 size)
    {
        var to = mat = Instance(mat, src);
        var refines = src && src.Shader == shader;
        var (from, own) = refines ? (src!, overrides) : (to, Overrides.all);

        // The texture brings its place along, whatever their own flags say.
        to.MainTexture = Own(Overrides.texture) ? texture : from.MainTexture;
        to.SetVector(id_MainTex_ST, Own(Overrides.texture) ? new(textureSize.x, textureSize.y, texturePosition.x, texturePosition.y) : from.GetVector(id_MainTex_ST));
        to.SetTexture(id_DisplaceTex, Own(Overrides.displaceTexture) ? displaceTexture : from.GetTexture(id_DisplaceTex));

        to.SetVector(id_QuadXYWH, new(0, 0, size.x, size.y));
        SetColor(id_GradientColor0, Overrides.gradientColor0, gradientColor0);
        SetColor(id_GradientColor1, Overrides.gradientColor1, gradientColor1);
        SetFloat(id_GradientRelative, Overrides.gradientRelative, gradientRelative ? 1 : 0);
        SetFloat(id_GradientAngle, Overrides.gradientAngle, gradientAngle);
        SetColor(id_BorderColor, Overrides.borderColor, borderColor);
        SetFloat(id_BorderRadius, Overrides.borderRadius, borderRadius);
        SetFloat(id_BorderSize, Overrides.borderSize, borderSize);
        SetFloat(id_BorderBlur, Overrides.borderBlur, borderBlur);
        SetColor(id_ShadowColor, Overrides.shadowColor, shadowColor);

        // Several fields share a vector: one of them is enough to leave the source's vector behind.
        var gradient = Own(mask_GradientXYWH) ? new(0, 0, 1, 1) : from.GetVector(id_GradientXYWH);
        if (Own(Overrides.gradientPosition)) (gradient.x, gradient.y) = (gradientPosition.x, gradientPosition.y);
        if (Own(Overrides.gradientSize)) (gradient.z, gradient.w) = (gradientSize.x, gradientSize.y);
        to.SetVector(id_GradientXYWH, gradient);

        var displace = Own(mask_DisplaceUVCF) ? default : from.GetVector(id_DisplaceUVCF);
        if (Own(Overrides.displaceUV)) (displace.x, displace.y) = (displaceUV.x, displaceUV.y);
        if (Own(Overrides.displaceConst)) displace.z = displaceConst;
        if (Own(Overrides.displaceFactor)) displace.w = displaceFactor;
        to.SetVector(id_DisplaceUVCF, displace);

        var shadow = Own(mask_ShadowXYSB) ? default : from.GetVector(id_ShadowXYSB);
        if (Own(Overrides.shadowPosition)) (shadow.x, shadow.y) = (shadowPosition.x, shadowPosition.y);
        if (Own(Overrides.shadowDeltaSize)) shadow.z = shadowDeltaSize;
        if (Own(Overrides.shadowDeltaBlur)) shadow.w = shadowDeltaBlur;
        to.SetVector(id_ShadowXYSB, shadow);

        var linear = Own(Overrides.gradientType) ? gradientType == GradientType.Linear : from.IsKeywordEnabled("_GRADIENT_LINEAR");
        var radial = Own(Overrides.gradientType) ? gradientType == GradientType.Radial : from.IsKeywordEnabled("_GRADIENT_RADIAL");
        var colorful = !to.GetColor(id_GradientColor0).SameAs(to.GetColor(id_GradientColor1));
        to.SetKeyword("_GRADIENT_LINEAR", linear && colorful);
        to.SetKeyword("_GRADIENT_RADIAL", radial && !linear && colorful);
        to.SetKeyword("USE_DISPLACE", displace.w != 0);
        size += Vector2.One * (2 * Math.Max(-displace.z * displace.w, (1 - displace.z) * displace.w));

        bool Own(Overrides field) => (own & field) != 0;
        void SetFloat(int id, Overrides field, float value) => to.SetFloat(id, Own(field) ? value : from.GetFloat(id));
        void SetColor(int id, Overrides field, Color value) => to.SetColor(id, Own(field) ? value : from.GetColor(id));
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

    /// <summary>
    /// Makes or refreshes the quad. Texture coordinates times the size are the offset from its centre; two corners that
    /// no triangle uses make the mesh's box as large as the figure with its shadow. Without a size there is nothing to draw.
    /// </summary>
    public static void PopulateMesh([NotNull] ref Mesh? mesh, Vector2 pivot, Vector2 size, Vector2 expand_size, Rect total_rect, Color32 color)
    {
        if (!mesh) mesh = new Mesh(InstanceName);
        mesh.Flags = hideFlags;
        PopulateMesh(mesh, pivot, size, expand_size, total_rect, color);
    }

    public static void PopulateMesh(Mesh mesh, Vector2 pivot, Vector2 size, Vector2 expand_size, Rect total_rect, Color32 color)
    {
        mesh.Clear();
        if (size.x == 0 || size.y == 0) return;

        var quad = expand_size.Magnitude > float.Epsilon ? expand_size : size;
        var (low, high) = (Vector2.Scale(Vector2.Zero - pivot, quad), Vector2.Scale(Vector2.One - pivot, quad));
        var (u, v) = (quad.x / size.x / 2, quad.y / size.y / 2);
        mesh.SetVertices((ReadOnlySpan<Vector3>)[low, new(low.x, high.y), high, new(high.x, low.y), total_rect.Min, total_rect.Max]);
        mesh.SetUv(0, (ReadOnlySpan<Vector2>)[new(-u, -v), new(-u, v), new(u, v), new(u, -v), default, default]);
        mesh.SetColors((ReadOnlySpan<Color32>)[color, color, color, color, color, color]);
        mesh.SetTriangles((ReadOnlySpan<int>)[0, 1, 2, 2, 3, 0]);
    }

    /// <summary>
    /// Fades the shadow with the colour, or leaves it to another object, and stores the area that is drawn. True when it has changed.
    /// </summary>
    public static bool UpdateRect(Vector2 center, Vector2 size, Material mat, Color color, ref Vector2 expand_size, ref Rect total_rect, bool external_shadow)
    {
        var shadow = external_shadow ? default : mat.GetColor(id_ShadowColor);
        shadow.a *= color.a;
        mat.SetColor(id_ShadowColor, shadow);

        var area = Around(center, size);
        if (shadow.a > 0)
        {
            var xysb = mat.GetVector(id_ShadowXYSB);
            area = area.Encapsulate(Around(center + new Vector2(xysb.x, xysb.y), size * (xysb.z + 1)));
        }
        if (expand_size == size && total_rect == area) return false;
        (expand_size, total_rect) = (size, area);
        return true;
    }

    /// <summary>The box of all that lies below a rectangle, apart from its shadow, in the rectangle's own space.</summary>
    internal static Bounds? MeasureChildren(Transform tfm, Transform? shadow)
    {
        var (box, count) = (default(Bounds), 0);
        foreach (var child in tfm.Children)
            if (child != shadow) ObjectUtils.UpdateBounds(child, tfm.WorldToLocal, ref box, ref count);
        return count > 0 ? box : null;
    }

    private static Rect Around(Vector2 center, Vector2 size) => new(center - size / 2, size);

    /// <summary>Puts the shadow's object over its source, at its own depth.</summary>
    public static void UpdateShadowMatrix(Transform tfm, Transform stfm)
    {
        stfm.Position = new(tfm.Position.x, tfm.Position.y, stfm.Position.z);
        stfm.Rotation = tfm.Rotation;
        stfm.LocalScale = Vector3.One;
        var toShadow = stfm.WorldToLocal * tfm.LocalToWorld;
        stfm.LocalScale = new(toShadow.m00, toShadow.m11, toShadow.m22);
    }
}
