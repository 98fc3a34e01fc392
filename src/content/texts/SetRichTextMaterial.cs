using Kelvo.Engine;
using Kelvo.ToolKit.Content;

/// <summary>
/// Gives a caption the material that suits its font, and does so again whenever other code changes the font, the material or the list of
/// materials. Scenes that name "SetRichTextMaterial" without a namespace mean this class, and not the one in JollyDishes.
/// </summary>
public sealed class SetRichTextMaterial : FontMaterialPicker
{
    protected override void OnUpdate() => Dress(GetComponent<RichTextBase>());
}
