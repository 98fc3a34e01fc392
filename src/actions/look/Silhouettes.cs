using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// The base of actions that turn an object into its flat shadow for good. The parts are renamed "SHADOW", so names no longer find them.
/// </summary>
public abstract class SilhouetteMaker : ObjectRepeatAction
{
    protected static readonly int AlphaTexture = Shader.PropertyId("_MainTex_Alpha");

    /// <summary>In characters, the shadow under the feet has this name too.</summary>
    private const string PartName = "SHADOW";

    public OwnerVar obj = new();
    public Var<Color> color = Color.Black;
    public Var<bool> isRecursive = true;

    /// <summary>The names of parts that are destroyed at the beginning, such as the shadow under the feet.</summary>
    public ArrayVar namesForDestroy = new();

    /// <summary>The shadow's material for each converted renderer, or null when the renderer kept its material.</summary>
    private readonly Dictionary<Renderer, Material?> converted = [];

    protected override OwnerVar Named => obj;
    protected virtual bool KeepsNames => false;

    public override void Enter()
    {
        var wasShadow = IsShadow(obj.Value);
        foreach (var name in namesForDestroy.Select(entry => $"{entry}"))
        {
            // In a shadow, this is the name of every part, and the shadow under the feet is gone already.
            if (wasShadow && name == PartName) continue;
            obj.Value?.FindChild(name)?.Transform.Discard();
        }
        converted.Clear();
        base.Enter();
    }

    protected override void Work()
    {
        foreach (var part in Subtree.Of(Target, isRecursive.Value))
        {
            if (Looks.MeshOf(part) is not { } renderer) continue;
            // When another action has given the part a new material, the part shows its drawing again.
            var isShadow = converted.TryGetValue(renderer, out var dark) && (dark == null || dark == renderer.SharedMaterial);
            if (!isShadow) converted[renderer] = Convert(renderer);
            if (renderer.MainColor() != color.Value) renderer.Tint(color.Value);
        }
    }

    protected abstract Shader ShaderFor(Material old);

    /// <summary>Whether the object was turned into a shadow before. <see cref="Convert"/> has then named its materials.</summary>
    private static bool IsShadow(SceneObject? thing)
    {
        foreach (var part in Subtree.Of(thing))
        {
            var name = Looks.MeshOf(part)?.SharedMaterial?.Name ?? "";
            if (name.StartsWith(PartName + "_ID", StringComparison.Ordinal)) return true;
        }
        return false;
    }

    private Material? Convert(Renderer renderer)
    {
        // IsInFace looks at the names of parts, so it must run before the part is renamed.
        var inFace = renderer.IsInFace();
        if (!KeepsNames) renderer.Name = PartName;
        if (renderer is RichText caption) Flatten(caption);
        renderer.GetComponent<RoundRectMesh>()?.roundRect.Flatten();
        if (renderer.KeepsItsShader()) return null;
        var old = renderer.SharedMaterial!;

        renderer.Material = new Material(old)
        {
            Shader = ShaderFor(old),
            Name = $"{renderer.Name}_ID{RandomId()}_mat",
            Color = color.Value,
        };

        // In a see-through shadow of one flat colour, the eyes and the mouth would stand out as dark spots, because they lie over the head.
        var isSeeThrough = color.Value.a < 1;
        var hasFlatShader = renderer.HasShader("Silhouette") || renderer.HasShader("SVG/Color");
        if (inFace && isSeeThrough && hasFlatShader) renderer.Enabled = false;

        // Reading Material makes the renderer's own copy now. Later, other actions would make it, and the part would seem to have changed.
        return renderer.Material;
    }

    /// <summary>Leaves only the letters of a caption, in white. The tint then gives them exactly the colour of the shadow.</summary>
    private static void Flatten(RichText caption)
    {
        caption.Color = Color.White;
        caption.FontMaterial.SetKeyword("OUTLINE_ON", false);
        caption.FontMaterial.SetKeyword("UNDERLAY_ON", false);
    }

    /// <summary>A number that tells the materials apart. It takes two draws, so that old seeds still repeat their games.</summary>
    private static int RandomId()
    {
        var limit = Rng.Range(32717, 33145);
        return Rng.Range(0, limit);
    }
}

/// <summary>Turns an object into its one-coloured shadow. The usual choice.</summary>
[AlsoNamed("MakeShadow")]
public sealed class WJ_CreateShadowObject : SilhouetteMaker
{
    protected override Shader ShaderFor(Material old) => Shaders.SilhouetteWithAlphaTexture;
}

/// <summary>Turns an object into a shadow with a given shader.</summary>
[AlsoNamed("MakeShadowWithShader")]
public sealed class JD1_WJ_CreateShadowObject : SilhouetteMaker
{
    /// <summary>Whether the parts keep their names. Animations find the parts by these names.</summary>
    public Var<bool> sourceName = new();

    /// <summary>Has no effect, but old scenes set it.</summary>
    public Var<bool> Alpha = new();

    /// <summary>
    /// The name of the shader. Each material gets the variant that fits its textures. Afterwards, this is the name of the last variant.
    /// Without a known shader, the parts become plain silhouettes.
    /// </summary>
    public Var<string> OptionallyShader = new();

    protected override bool KeepsNames => sourceName.Value;

    protected override Shader ShaderFor(Material old)
    {
        var variant = VariantFor(old, OptionallyShader.Value);
        OptionallyShader.Value = variant;
        return Shader.Find(variant) ?? Shaders.Silhouette;
    }

    /// <summary>
    /// The variant "RGB+A" reads the transparency from a texture of its own, and the variant "RGBA" from the picture. If the material has a
    /// place for such a texture but no texture in it, both variants draw the same.
    /// </summary>
    private static string VariantFor(Material material, string shader)
    {
        if (!material.Has(AlphaTexture)) return shader.Replace("RGB+A", "RGBA");
        if (material.GetTexture(AlphaTexture)) return shader.Replace("RGBA", "RGB+A");
        return shader;
    }
}

/// <summary>Turns an object into its one-coloured shadow with the vector shader.</summary>
[AlsoNamed("MakeVectorShadow")]
public sealed class JD3_WJ_CreateShadowObject : SilhouetteMaker
{
    protected override Shader ShaderFor(Material old) => Shaders.VectorFlat;
}

/// <summary>Does nothing, for old scenes.</summary>
[AlsoNamed("DoNothing")]
public sealed class WJ_ShadowController : MachineAction
{
    public override void Enter() => Finish();
}
