using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Gives all parts of a character one material, except children that are switched off. The face keeps its own materials, and so do the
/// highlights (BLIK) and the shadows (TEN) of the eyes, and the shadow on the ground.
/// </summary>
public sealed class WJ_SetMaterials : InstantAction
{
    public OwnerVar SceneObject = new();
    public Var<Material?> material = new();

    protected override void Work()
    {
        if (material.Value is not { } look || SceneObject.Value is not { } character) return;
        foreach (var renderer in character.ShownParts<MeshRenderer>())
            if (!KeepsItsOwn(renderer)) renderer.Wear(look);
    }

    private static bool KeepsItsOwn(Renderer renderer) => renderer.IsInFace()
        // The object's name would not do, since every part of a silhouette has this name.
        || renderer.GetComponent<Picture>()?.Part == Rig.Shadow
        || renderer.SharedMaterial?.SourceName() is "BLIK1_CTRL" or "TEN1_CTRL" or "BLIK2_CTRL" or "TEN2_CTRL";
}

/// <summary>Finds a material by name in a list and gives it to an object.</summary>
public sealed class WJ_SetMaterial : InstantAction
{
    public Var<SceneObject?> SceneObject = new();
    public Var<Material?>[] materials = [];
    public Var<string> Name = new();

    protected override void Work()
    {
        if (materials.Named(Name.Value) is { } look) SceneObject.Value?.GetComponent<Renderer>()?.Wear(look);
    }
}

/// <summary>Finds a material by name in a list and stores it.</summary>
public sealed class WJ_GetMaterial : InstantAction
{
    public Var<Material?>[] materials = [];
    public Var<string> Name = new();
    public Var<Material?> material = new();

    protected override void Work()
    {
        if (materials.Named(Name.Value) is { } found) material.Value = found;
    }
}

/// <summary>
/// Gives an object a random material from a list. With <see cref="noRepeat"/> all materials come once before any comes again.
/// </summary>
public sealed class WJ_SetRandMaterial : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<Material?>[] materials = [];
    public Var<bool> noRepeat = new();

    private readonly HashSet<string> used = [];

    protected override void Work()
    {
        if (sceneObject.Get<MeshRenderer>() is { } renderer && materials.Draw(noRepeat.Value ? used : null) is { } look)
            renderer.Wear(look);
    }
}

/// <summary>Stores a random material from a list. With <see cref="noRepeat"/> all materials come once before any comes again.</summary>
public sealed class WJ_GetRandomMaterial : InstantAction
{
    public Var<Material?>[] materials = [];
    public Var<Material?> resultMaterial = new();
    public Var<bool> noRepeat = new();

    private readonly HashSet<string> used = [];

    protected override void Work()
    {
        if (materials.Draw(noRepeat.Value ? used : null) is not { } look) return;
        resultMaterial.Value = look;

        // Draw adds the name only if noRepeat is on, but a material drawn without noRepeat counts as used too.
        used.Add(look.Name);
    }
}

/// <summary>Stores the name of an object's material.</summary>
public sealed class WJ_GetGOMaterialName : InstantAction
{
    public OwnerVar SceneObject = new();
    public Var<string> Name = new();

    protected override void Work()
    {
        if (Looks.RendererOf(SceneObject.Value)?.SharedMaterial is { } material) Name.Value = material.SourceName();
    }
}

/// <summary>
/// Copies meshes and materials to the objects below <see cref="To"/>. The models are the children of <see cref="Atlases"/>. For each model,
/// the action finds the object with the model's name below <see cref="To"/>, and dresses the first child of that object.
/// </summary>
public sealed class MatSetter : InstantAction
{
    /// <summary>Has no effect.</summary>
    public OwnerVar sceneObject = new();
    public Var<SceneObject?> Atlases = new(), To = new();

    protected override void Work()
    {
        foreach (var model in Atlases.Value?.Transform.Children ?? [])
            if (To.Value?.FindChild(model.Name).FirstChild() is { } dressed) Dress(dressed.Transform, model);
    }

    private static void Dress(Transform dressed, Transform model)
    {
        if (model.GetComponent<MeshFilter>() is { } filter) dressed.GetComponent<MeshFilter>()?.SharedMesh = filter.SharedMesh;
        if (model.GetComponent<MeshRenderer>() is { } renderer) dressed.GetComponent<MeshRenderer>()?.Material = renderer.Material;
        foreach (var (part, source) in dressed.Children.Zip(model.Children)) Dress(part, source);
    }
}

/// <summary>Lets the captions of an object choose their materials again, if they have a component that chooses them.</summary>
public sealed class JW_SetRichTextMaterial : InstantAction
{
    public OwnerVar owner = new();

    protected override void Work()
    {
        // The name needs its namespace, because another SetRichTextMaterial stands outside all namespaces.
        foreach (var picker in owner.Value?.ShownParts<JollyDishes.SetRichTextMaterial>() ?? [])
        {
            var caption = picker.GetComponent<RichTextBase>();
            picker.Dress(caption);

            // Tells the author which material the caption has now.
            EngineConsole.Log($"{caption?.SharedFontMaterial?.Name} {picker.Name}");
        }
    }
}
