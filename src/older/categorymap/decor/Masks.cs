using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Clips the pictures among its object's descendants to a rectangle that is centred on the object.</summary>
public sealed class Omnix_MaskSettingsTool : Script, IIconMask, IRectangleMask
{
    internal static readonly int PosSize = Shader.PropertyId("_PosSize");
    private static readonly int MaskTex = Shader.PropertyId("_MaskTex");

    public Texture? MaskTexture;
    public bool NeedAlpha;

    /// <summary>True once the masked materials exist.</summary>
    public bool IsCreatedMask;
    [NotCopied] public List<Material> materialsList = [];

    /// <summary>The masks' shaders. Null stands for the usual shader.</summary>
    public Shader? complexShader, linearAtlasShader, solidShader, linearShader, linearAlphaShader, complexAlphaShader;

    [Authored] private List<Renderer> maskedRenderers = [];
    private Vector4 appliedRectangle;
    private Texture? appliedTexture;

    /// <summary>
    /// x and y are the lower left corner, which follows the object. z and w are the width and height. All are in world units.
    /// </summary>
    public Vector4 PositionSize { get; set; }

    public void ApplyMask()
    {
        if (!IsCreatedMask) ListCreate();
        // A copy of the object is masked already. It lists its own materials, because shared materials would share one rectangle.
        else if (materialsList.Count == 0) ListMaterials();
        IsCreatedMask = true;
    }

    public void ClearList() => materialsList.Clear();

    public void ListCreate()
    {
        maskedRenderers = [.. GetComponentsInChildren<Renderer>(includeInactive: true).Where(Mask)];
        ListMaterials();
    }

    protected override void OnWake() => ApplyMask();

    protected override void OnLateUpdate()
    {
        if (MaskChangedPictures()) ListMaterials();
        FollowObject();
        if (PositionSize != appliedRectangle || MaskTexture != appliedTexture) Apply();
    }

    /// <summary>A picture that shows another file gets the usual material of pictures, which has no mask.</summary>
    private bool MaskChangedPictures()
    {
        var found = false;
        foreach (var renderer in maskedRenderers)
        {
            var hasLostMask = renderer.SharedMaterialAt(0)?.Shader == Shaders.Picture;
            if (hasLostMask) found |= Mask(renderer);
        }
        return found;
    }

    /// <summary>
    /// If there is no mask shader for the first material, the renderer keeps all its materials, and the result is false. Any other
    /// material without a mask shader leaves its slot empty.
    /// </summary>
    private bool Mask(Renderer renderer)
    {
        var masked = Array.ConvertAll(renderer.SharedMaterials, Masked);
        if (masked is not [not null, ..]) return false;
        renderer.SharedMaterials = masked;
        return true;
    }

    private void ListMaterials()
    {
        // A later tint or fade of a renderer changes its own materials, so the mask must know these.
        materialsList = [.. maskedRenderers.SelectMany(renderer => renderer.Materials).OfType<Material>()];
        // Omnix_MaskGetScrollParams reads the rectangle from the materials before the first OnLateUpdate.
        FollowObject();
        Apply();
    }

    private void FollowObject()
    {
        var centre = Transform.Position;
        var size = PositionSize;
        PositionSize = size with { x = centre.x - size.z / 2, y = centre.y - size.w / 2 };
    }

    private void Apply()
    {
        appliedRectangle = PositionSize;
        appliedTexture = MaskTexture;
        foreach (var material in materialsList)
        {
            material.SetVector(PosSize, PositionSize);
            material.SetTexture(MaskTex, MaskTexture);
        }
    }

    private Material? Masked(Material? plain) =>
        plain && MaskShaderFor(plain.Shader.Name) is { } shader ? new(plain) { Shader = shader } : null;

    /// <summary>
    /// The order of the tests matters, because a name such as "LinearAtlas/Alpha" also contains "LinearAtlas" and "Linear".
    /// </summary>
    private Shader? MaskShaderFor(string name)
    {
        var mask = NeedAlpha ? "MaskAlpha" : "Mask";
        if (name.Contains("LinearAtlas/Alpha")) return linearAlphaShader ??= Shader.Find("SVG/LinearAtlas/MaskAlpha");
        // An ordinary picture may have a tint, like a drawing with one colour.
        if (name.Contains("SolidColor") || name == Shaders.Picture.Name) return Shader.Find("SVG/Complex/Mask_Color");
        if (name.Contains("LinearAtlas")) return linearAtlasShader ??= Shader.Find("SVG/LinearAtlas/" + mask);
        if (name.Contains("Complex/Alpha")) return complexAlphaShader ??= Shader.Find("SVG/Complex/MaskAlpha");

        // Only masked pictures have this shader. When they are masked again, they lose their tint.
        var isMaskedAlready = name.Contains("Mask_Color");
        if (isMaskedAlready) return complexAlphaShader ??= Shader.Find("SVG/Complex/MaskAlpha");

        // There is no shader "SVG/Linear/Mask" or "SVG/Solid/Mask".
        if (name.Contains("Linear")) return linearShader ??= Shader.Find("SVG/Complex/Mask");
        if (name.Contains("Solid")) return solidShader ??= Shader.Find("SVG/Complex/Mask");
        if (name.Contains("Complex")) return complexShader ??= Shader.Find("SVG/Complex/" + mask);
        return null;
    }
}

/// <summary>Moves the masks of the pictures among its object's descendants together with the content of a scroll view.</summary>
public sealed class Omnix_MaskGetScrollParams : Script
{
    public SceneObject? contentSceneObject;

    private (Material material, Vector4 start)[] masks = [];

    /// <summary>Where in the world the content stands while it is not scrolled.</summary>
    private float unscrolledX;

    protected override void OnStart()
    {
        if (contentSceneObject?.Transform is not Rectangle content) return;
        unscrolledX = content.Position.x - content.AnchoredPosition.x * content.WorldScale.x;
        masks =
        [
            .. GetComponentsInChildren<MeshRenderer>(includeInactive: true).Select(renderer => renderer.Material).OfType<Material>()
                .Except(MasksOfIcons())
                .Select(material => (material, material.GetVector(Omnix_MaskSettingsTool.PosSize))),
        ];
    }

    protected override void OnUpdate()
    {
        if (contentSceneObject?.Transform is not Rectangle content) return;
        // The content also moves when the window changes its shape, so its place in the world counts.
        var moved = content.Position.x - unscrolledX;
        foreach (var (material, start) in masks)
            material.SetVector(Omnix_MaskSettingsTool.PosSize, start with { x = start.x + moved });
    }

    /// <summary>An icon further below may have a mask of its own. That mask follows its icon by itself.</summary>
    private IEnumerable<Material> MasksOfIcons() =>
        GetComponentsInChildren<Omnix_MaskSettingsTool>(includeInactive: true).Where(mask => mask.SceneObject != SceneObject)
            .SelectMany(mask => mask.materialsList);
}

/// <summary>Reads the size of an object's mask.</summary>
public sealed class OmnixGetScaleMask : InstantAction
{
    public Var<SceneObject?> go = new();
    public Var<Vector2> scale = new();

    protected override void Work()
    {
        if (go.Value is not { } target) return;
        if (target.GetComponent<IRectangleMask>()?.PositionSize is { } mask) scale.Value = new(mask.z, mask.w);
        else Log.Info("Dont have Omnix_MaskSettingsTool for scale");
    }
}

/// <summary>
/// Multiplies the size of an object's mask by <see cref="scale"/>. When <see cref="big"/> is true, the size is divided instead.
/// </summary>
public sealed class Omnix_ScaleMask : InstantAction
{
    public Var<SceneObject?> go = new();
    public Var<bool> big = new();
    public Var<float> scale = 1f;

    protected override void Work()
    {
        if (go.Value?.GetComponent<IRectangleMask>() is not { } mask) return;
        if (big.Value && scale.Value == 0) return;
        var factor = big.Value ? 1 / scale.Value : scale.Value;
        var now = mask.PositionSize;
        mask.PositionSize = now with { z = now.z * factor, w = now.w * factor };
    }
}
