using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Actions;

/// <summary>A list of materials from which graphs choose.</summary>
internal static class MaterialChoice
{
    /// <summary>The name of the material that a renderer's own copy was made from.</summary>
    public static string SourceName(this Material material) => material.Name.Replace(" (Instance)", "");

    /// <summary>Of several with the same name the last counts.</summary>
    public static Material? Named(this Var<Material?>[] materials, string name) =>
        materials.LastOrDefault(m => m.Value?.Name == name)?.Value;

    /// <summary>
    /// Draws a random material. With a record of used names, it draws only from those that are not in it; when all are, the record is
    /// emptied first.
    /// </summary>
    public static Material? Draw(this Var<Material?>[] materials, HashSet<string>? used)
    {
        List<Material> choice = [.. materials.Select(m => m.Value).OfType<Material>()];
        if (choice.Count == 0) return null;
        if (used == null) return Rng.Pick(choice);
        if (choice.TrueForAll(m => used.Contains(m.Name))) used.Clear();
        var drawn = Rng.Pick(choice.FindAll(m => !used.Contains(m.Name)));
        used.Add(drawn.Name);
        return drawn;
    }
}

/// <summary>Gives all active parts of a character one material; its face keeps its own, and so do the highlights in the eyes.</summary>
public sealed class WJ_SetMaterials : InstantAction
{
    public OwnerVar SceneObject = new();
    public Var<Material?> material = new();

    protected override void Work()
    {
        if (material.Value is not { } look) return;
        foreach (var renderer in SceneObject.Value?.GetComponentsInChildren<MeshRenderer>() ?? [])
            if (!KeepsItsOwn(renderer)) renderer.Wear(look);
    }

    private static bool KeepsItsOwn(Renderer renderer) =>
        renderer.IsInFace() || renderer.SharedMaterial?.SourceName() is "BLIK1_CTRL" or "TEN1_CTRL" or "BLIK2_CTRL" or "TEN2_CTRL";
}

/// <summary>Gives an object the material of a name from a list.</summary>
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

/// <summary>Stores the material of a name from a list.</summary>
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

/// <summary>Gives an object a random material from a list; with <see cref="noRepeat"/>, none comes again before all were used.</summary>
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

/// <summary>Stores a random material from a list; with <see cref="noRepeat"/>, none comes again before all were used.</summary>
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

        // The graph may forbid repeats only later. Here, unlike in WJ_SetRandMaterial, what came before then counts as used too.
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
        if (Looks.RendererOf(SceneObject.Value) is { } renderer) Name.Value = renderer.SharedMaterial!.SourceName();
    }
}

/// <summary>Dresses objects like prepared look-alikes of the same names: the first child of each takes over meshes and materials.</summary>
public sealed class MatSetter : InstantAction
{
    /// <summary>Graphs store this object, but nothing reads it.</summary>
    public OwnerVar sceneObject = new();

    /// <summary>The parent of the look-alikes, and the root of the objects to dress.</summary>
    public Var<SceneObject?> Atlases = new(), To = new();

    protected override void Work()
    {
        foreach (var model in Atlases.Value?.Transform.Children ?? [])
            Dressing.LevelByLevel(model.SceneObject, To.Value?.FindChild(model.Name).FirstChild());
    }
}

/// <summary>Some captions choose their material by their font. This lets all active ones of an object choose it now.</summary>
public sealed class JW_SetRichTextMaterial : InstantAction
{
    public OwnerVar owner = new();

    protected override void Work()
    {
        // There is another SetRichTextMaterial, outside all namespaces.
        foreach (var picker in owner.Value?.GetComponentsInChildren<JollyDishes.SetRichTextMaterial>() ?? [])
        {
            var caption = picker.GetComponent<RichTextBase>();
            picker.Dress(caption);
            EngineConsole.Log($"{caption?.SharedFontMaterial?.Name} {picker.Name}");
        }
    }
}
