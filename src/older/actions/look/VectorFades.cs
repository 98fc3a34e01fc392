using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Fades vector materials to an alpha. A material is a vector material if its name contains "Grad" or "Linear". The fade goes on after the
/// machine has left the state.
/// </summary>
public sealed class QX_SetColor : MachineAction
{
    public const string GRAD = "Grad", LINEAR = "Linear";

    /// <summary>The names of Shaders.VectorAlpha and Shaders.VectorAtlasAlpha, which materials get for the fade.</summary>
    public const string GRAD_SHADER = "SVG/Complex/Alpha", LINEAR_SHADER = "SVG/LinearAtlas/Alpha";

    /// <summary>The shaders' property that holds the alpha.</summary>
    public const string _ALPHA = "_Alpha";

    public enum TypeChangeColor { SELF, ALL_CHILD }
    public enum AddMeshType { MESH_RENDERER, SKINNED_MESH_RENDERER, BOTH }

    public OwnerVar sceneObject = new();
    public TypeChangeColor changeColorType;
    public AddMeshType meshType;
    public float alpha, time;

    /// <summary>Has no effect.</summary>
    public Shader? gradShader, linearShader;
    public bool waitEndAction;

    /// <summary>Takes inactive children too.</summary>
    public bool getDisbaleChild;

    public override void Enter()
    {
        var materials = Collect();
        // The first material to arrive ends the action, for old scenes.
        var hasArrived = materials.Count == 0 || materials.Exists(material => material.GetFloat(Looks.AlphaId) == alpha);
        foreach (var material in materials) Fade(material);
        if (!waitEndAction || time <= 0 || hasArrived) Finish();
    }

    /// <summary>A negative time changes nothing.</summary>
    private void Fade(Material material)
    {
        if (time < 0) return;
        var fade = new object();
        material.Remembered<Newest>().Fade = fade;
        if (time == 0) material.SetFloat(Looks.AlphaId, alpha);

        // If the action's own object is inactive, no routine starts, and the material keeps its alpha.
        else StartRoutine(Move(material, fade));
    }

    private List<Material> Collect()
    {
        List<Material> found = [];
        foreach (var part in Parts())
        {
            if (RendererOf(part) is not { SharedMaterial.Name: var name } renderer) continue;
            if (!name.Contains(GRAD) && !name.Contains(LINEAR)) continue;
            renderer.SetShader(name.Contains(GRAD) ? Shaders.VectorAlpha : Shaders.VectorAtlasAlpha);
            found.Add(renderer.Material!);
        }
        return found;
    }

    private Transform[] Parts()
    {
        if (sceneObject.Value is not { } root) return [];
        if (changeColorType != TypeChangeColor.ALL_CHILD) return [root.Transform];
        return getDisbaleChild ? root.GetComponentsInChildren<Transform>(includeInactive: true) : root.ShownParts<Transform>();
    }

    private Renderer? RendererOf(Transform part)
    {
        if (meshType != AddMeshType.SKINNED_MESH_RENDERER && part.GetComponent<MeshRenderer>() is { } plain) return plain;
        return meshType == AddMeshType.MESH_RENDERER ? null : part.GetComponent<SkinnedMeshRenderer>();
    }

    private IEnumerator Move(Material material, object fade)
    {
        var from = material.GetFloat(Looks.AlphaId);
        for (var elapsed = Time.Delta; elapsed < time; elapsed += Time.Delta)
        {
            Show(material, fade, Mathf.Lerp(from, alpha, elapsed / time));
            yield return null;
        }
        Show(material, fade, alpha);

        // All fades of a visit end in the same frame, so the first of them may finish the action.
        Finish();
    }

    /// <summary>An older fade runs on, so that its action still finishes, but it no longer changes the material.</summary>
    private static void Show(Material material, object fade, float value)
    {
        if (material.Remembered<Newest>().Fade == fade) material.SetFloat(Looks.AlphaId, value);
    }

    /// <summary>The newest fade of a material. Another action may have begun it.</summary>
    private sealed class Newest
    {
        public object? Fade;
    }
}
