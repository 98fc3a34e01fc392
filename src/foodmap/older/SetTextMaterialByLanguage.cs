using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Gives its caption the material that suits the font of each language.</summary>
public sealed class SetTextMaterialByLanguage : FontMaterialPicker
{
    protected override void OnStart()
    {
        Localization.Changed += Apply;
        Apply();
    }

    protected override void OnDestroy() => Localization.Changed -= Apply;

    private void Apply() => Dress(GetComponent<RichTextBase>());
}
