using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace Kelvo.ToolKit.Content;

/// <summary>Finds and changes the materials of scene objects. Every write goes to the renderer's own copy.</summary>
public static class Looks
{
    public static readonly int ColorId = Shader.PropertyId("_Color"), AlphaId = Shader.PropertyId("_Alpha");

    /// <summary>
    /// Returns the renderer of a picture, mesh or caption in the world. Unlike <see cref="RendererOf"/>, leaves out the user interface,
    /// skinned meshes, sprites, lines and particles.
    /// </summary>
    public static Renderer? MeshOf(SceneObject? part) =>
        IfHasMaterial((Renderer?)part?.GetComponent<RichText>() ?? part?.GetComponent<MeshRenderer>());

    /// <summary>Returns the first renderer of any kind.</summary>
    public static Renderer? RendererOf(SceneObject? part) => IfHasMaterial(part?.GetComponent<Renderer>());

    /// <summary>Returns null when the renderer has no material.</summary>
    private static Renderer? IfHasMaterial(Renderer? renderer) => renderer?.SharedMaterial ? renderer : null;

    /// <summary>The name of the material that a renderer's own copy was made from.</summary>
    public static string SourceName(this Material material) => material.Name.Replace(" (Instance)", "");

    /// <summary>Returns null when the shader has no main colour.</summary>
    public static Color? MainColor(this Renderer renderer)
    {
        if (renderer.GetComponent<RoundRectMesh>() is { } rectangle) return rectangle.color;
        if (renderer is RoundRectGraphic panel) return panel.Color;
        return renderer.SharedMaterial is { } material && material.Has(ColorId) ? material.Color : null;
    }

    public static bool HasColor(this Renderer renderer) => renderer.MainColor() != null;

    public static bool HasShader(this Renderer renderer, string namePart) =>
        renderer.SharedMaterial is { } material && material.Shader.Name.Contains(namePart, StringComparison.Ordinal);

    /// <summary>
    /// Does nothing when the shader is null. Captions and rounded rectangles keep their own shader, because other shaders draw them as
    /// boxes.
    /// </summary>
    public static void SetShader(this Renderer renderer, Shader? shader)
    {
        if (shader == null || renderer.KeepsItsShader()) return;
        if (renderer.SharedMaterial is { } material && material.Shader != shader) renderer.Material!.Shader = shader;
    }

    public static bool KeepsItsShader(this Renderer renderer) =>
        renderer is RichTextBase or RoundRectGraphic || renderer.GetComponent<RoundRectMesh>();

    /// <summary>Sets the main colour.</summary>
    public static void Tint(this Renderer renderer, Color color)
    {
        if (renderer.GetComponent<RoundRectMesh>() is { } rectangle) rectangle.color = color;
        else if (renderer is RoundRectGraphic panel) panel.Color = color;
        else renderer.Material?.Color = color;
    }

    /// <summary>Sets the main colour of every picture and caption of the object. White shows them as they are drawn.</summary>
    public static void Tint(SceneObject? root, Color color, bool recursive = true)
    {
        foreach (var part in Subtree.Of(root, recursive)) MeshOf(part)?.Tint(color);
    }
}
