using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Gives things another material without losing the drawing on them.</summary>
public static class Skins
{
    /// <summary>The new material shows the drawing of the renderer's picture, unless the material has a drawing of its own.</summary>
    public static void Wear(this Renderer renderer, Material skin) =>
        renderer.Material = renderer.GetComponent<Picture>()?.Content?.Dress(skin) ?? skin;

    /// <summary>Does the same as <see cref="Wear"/>, but a thing that was faded out stays invisible until it fades in.</summary>
    public static void ChangeSkin(this Renderer renderer, Material skin)
    {
        var isFadedOut = renderer.MainColor() is { a: 0 };
        renderer.Wear(skin);
        if (isFadedOut) Fading.SetColorAlpha(renderer, 0);
        // A caption's filters run after each rebuild. They have to give their outline to the new material too.
        if (renderer is RichTextBase caption) caption.MarkGeometry();
    }

    /// <summary>Tells whether the part draws the eyes, cheeks or mouth of a character.</summary>
    public static bool IsInFace(this Renderer part)
    {
        var isNamedLikeFace = part.Name.Split('_')[0] is "GLAZ" or "PUPIL" or "ROT" or "CHEEK";
        return isNamedLikeFace && part.GetComponentInParents<Puppet>(includeInactive: true);
    }
}
