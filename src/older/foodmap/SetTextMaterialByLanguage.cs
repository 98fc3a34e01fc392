using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Gives the caption on this object the material that fits the font of the current language.</summary>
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
