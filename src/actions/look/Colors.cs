using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Actions;

/// <summary>Sets the hue or the tint of an object's parts with a given tag. Children that are switched off keep theirs.</summary>
[AlsoNamed("ColourTaggedParts")]
public sealed class QX_SetMeshColor : InstantAction
{
    public enum MeshType { SKINNED_MESH_RENDERER, MESH_RENDERER, BOTH }
    public enum TypeToChnageColor { HSV, COLOR }

    /// <summary>
    /// The parts get this shader. Without a shader here, they get the HSV shader. The hue only changes if the shader's name contains "HSV",
    /// and the tint only if it contains "Color".
    /// </summary>
    public Shader? shader;
    public OwnerVar sceneObject = new();

    /// <summary>Searches once and colours the same parts at later visits.</summary>
    public Var<bool> oneFillArray = new();

    /// <summary>An empty tag is replaced by "Untagged", also in the graph's variable.</summary>
    public Var<string> tag = new();
    public Var<Color> color = Color.White;
    public Var<float> H = new();

    /// <summary>
    /// Receives the parts of each search. With <see cref="oneFillArray"/> the graph may change the array afterwards, and later visits
    /// colour the parts that are in the array.
    /// </summary>
    public ArrayVar<SceneObject?> objectWithTexture = new();
    public MeshType meshType;
    public TypeToChnageColor typeToChnageColor;

    private bool isFilled;

    protected override void Work()
    {
        // If the graph names no array, the first visit makes a list, which the action keeps for all later visits.
        if (!objectWithTexture.Bound) objectWithTexture = new List<SceneObject?>();
        if (!isFilled)
        {
            objectWithTexture.Set(Search());
            // A missing object had no parts to find, so the next visit searches again.
            isFilled = oneFillArray.Value && sceneObject.Value;
        }
        foreach (var part in objectWithTexture.Items)
        {
            if (part) Paint(part);
        }
    }

    private List<SceneObject?> Search()
    {
        var wanted = tag.Value is "" ? "Untagged" : tag.Value;
        tag.Value = wanted;
        var all = sceneObject.Value?.ShownParts<Transform>() ?? [];
        return [.. all.Select(part => part.SceneObject).Where(part => part.Tag == wanted && RenderersOf(part).Any())];
    }

    private IEnumerable<Renderer> RenderersOf(SceneObject part) => part.GetComponents<Renderer>().Where(IsWanted);

    private bool IsWanted(Renderer renderer) => renderer switch
    {
        MeshRenderer or RichText => meshType != MeshType.SKINNED_MESH_RENDERER,
        SkinnedMeshRenderer => meshType != MeshType.MESH_RENDERER,
        _ => false,
    };

    private void Paint(SceneObject part)
    {
        foreach (var renderer in RenderersOf(part)) Paint(renderer);
    }

    private void Paint(Renderer renderer)
    {
        var look = shader ?? Shaders.Hue;
        renderer.SetShader(look);
        if (typeToChnageColor == TypeToChnageColor.HSV && renderer.HasShader("HSV")) renderer.Material!.SetFloat("_H", H.Value);
        // Captions and rounded rectangles keep their own shader, but take the tint.
        if (typeToChnageColor == TypeToChnageColor.COLOR && look.Name.Contains("Color")) renderer.Tint(color.Value);
    }
}
