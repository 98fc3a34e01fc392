using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace Kelvo.ToolKit.Content;

/// <summary>Makes objects see-through: 0 is invisible, 1 is opaque.</summary>
public static class Fading
{
    /// <summary>Fades the object's pictures, captions and rounded rectangles, whatever their shaders.</summary>
    public static void SetAlpha(SceneObject? root, float alpha, bool recursive = true)
    {
        foreach (var part in Subtree.Of(root, recursive))
            if (Looks.MeshOf(part) is { } renderer) SetAlpha(renderer, alpha);
    }

    /// <summary>
    /// Fades the main colour, so that a later change of the colour shows the object again. Only a material without a main colour fades as
    /// <see cref="SetAlpha(Renderer, float)"/> does.
    /// </summary>
    public static void FadeColor(SceneObject? root, float alpha, bool recursive = true)
    {
        foreach (var part in Subtree.Of(root, recursive))
        {
            if (Looks.MeshOf(part) is not { } renderer) continue;
            if (renderer.HasColor()) SetColorAlpha(renderer, alpha);
            else SetAlpha(renderer, alpha);
        }
    }

    /// <summary>A material that cannot fade gets a shader that can.</summary>
    public static void SetAlpha(Renderer renderer, float alpha)
    {
        // Vector materials keep their alpha apart from the colour.
        if (renderer.HasShader("SVG"))
        {
            renderer.Material!.SetFloat(Looks.AlphaId, alpha);
            // The two are multiplied, so the picture would stay invisible after a fade of its colour.
            if (renderer.MainColor() is { a: 0 }) renderer.Material.Color = renderer.Material.Color.WithAlpha(1);
            return;
        }
        if (!renderer.HasColor()) renderer.SetShader(Shaders.Fade);
        SetColorAlpha(renderer, alpha);
    }

    /// <summary>Writes the alpha of the main colour and leaves the shader alone.</summary>
    public static void SetColorAlpha(Renderer renderer, float alpha)
    {
        if (renderer.GetComponent<RoundRectMesh>() is { } rectangle) rectangle.color.a = alpha;
        else if (renderer is RoundRectGraphic panel) panel.Alpha = alpha;
        else if (renderer.Material is { } material)
        {
            // A material without a main colour would remember black, and would show it as soon as it gets another shader.
            if (renderer.HasColor()) material.Color = material.Color.WithAlpha(alpha);
            // A vector picture has a second alpha, and with 0 there it would stay invisible.
            if (renderer.HasShader("SVG") && material.GetFloat(Looks.AlphaId) == 0) material.SetFloat(Looks.AlphaId, 1);
            // So have a caption and an interface image, in their own colours.
            if (renderer is Graphic { Color.a: 0 } graphic) graphic.Alpha = 1;
        }
    }

    public static void SetAlpha(Material material, float alpha)
    {
        // Vector materials keep their alpha apart from the colour.
        if (material.Shader.Name.Contains("SVG", StringComparison.Ordinal)) material.SetFloat(Looks.AlphaId, alpha);
        else material.Color = material.Color.WithAlpha(alpha);
    }
}
