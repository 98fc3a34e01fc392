using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Gives things another material as a child would expect it: the drawing stays.</summary>
public static class Skins
{
    /// <summary>A picture lends the material its own drawing, unless the material brings one.</summary>
    public static void Wear(this Renderer renderer, Material skin) =>
        renderer.Material = renderer.GetComponent<Picture>()?.Content?.Dress(skin) ?? skin;

    /// <summary>Tells whether the part draws the eyes, cheeks or mouth of a character.</summary>
    public static bool IsInFace(this Renderer part) =>
        part.Name.Split('_')[0] is "GLAZ" or "PUPIL" or "ROT" or "CHEEK" && part.GetComponentInParents<Puppet>(includeInactive: true);
}
