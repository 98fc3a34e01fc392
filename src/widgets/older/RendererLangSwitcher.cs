using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Shows some objects in their language only and others in all but theirs. The second list has the last word.</summary>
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
