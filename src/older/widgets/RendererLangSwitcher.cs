using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Each object of the first list is visible only in its language. Each object of the second list is visible in all languages but its own.
/// If an object is in both lists, the second list decides.
/// </summary>
public sealed class RendererLangSwitcher : BaseLangSwitcher
{
    public VornAppUILangAndSceneObjectDictionary activateRendererCurrLang = [], deactivateRendererCurrLang = [];

    public override void OnChangeLangUI(VornAppUILang newLang)
    {
        foreach (var (language, target) in activateRendererCurrLang) Show(target, language == newLang);
        foreach (var (language, target) in deactivateRendererCurrLang) Show(target, language != newLang);
    }

    private static void Show(SceneObject? target, bool visible)
    {
        if (target && target.GetComponent<Renderer>() is { } renderer) renderer.Enabled = visible;
    }
}
