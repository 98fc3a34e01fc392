using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>The base of components that give a caption the material that suits its font.</summary>
public abstract class FontMaterialPicker : Script
{
    public Material?[] materials = [];

    /// <summary>The material that the caption has got. It is [Authored], so that a copy of a faded caption stays faded.</summary>
    [Authored] private Material? given;

    /// <summary>Returns the first material whose name contains the name of the font.</summary>
    public Material? GetMaterial(string fontName) =>
        Array.Find(materials, material => material && material.Name.Contains(fontName, StringComparison.Ordinal));

    /// <summary>Gives the caption the material for its font. Without such a material the caption does not change.</summary>
    public void Dress(RichTextBase? caption)
    {
        if (!caption || GetMaterial((caption.Font ?? Font.Default).Name) is not { } material) return;
        // A caption that was faded or tinted has its own copy of the material. It keeps the copy, or the fade would be undone.
        if (material == given && caption.SharedFontMaterial.SourceName() == material.SourceName()) return;
        given = material;
        caption.ChangeSkin(material);
    }
}
