/*
 * Hides all the candidate objects, then shows one for the language passed to OnChangeLangUI.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

public sealed class LanguageSceneObjectPair
{
    public VornAppUILang Language;
    public SceneObject? SceneObject;
}

/// <summary>Shows the first object of the current language, or the default one.</summary>
public sealed class ChooseObjectDependOnLanguage : BaseLangSwitcher
{
    public List<LanguageSceneObjectPair> Pairs = [];
    public SceneObject? defaultObject;

    public override void OnChangeLangUI(VornAppUILang newLang)
    {
        // Hiding comes first, so an object shared by several pairs still ends up visible when
        // chosen.
        foreach (var pair in Pairs) pair.SceneObject?.SetActive(false);
        defaultObject?.SetActive(false);
        // A first match without an object falls back to the default.
        var chosen = Pairs.Find(pair => pair.Language == newLang)?.SceneObject ?? defaultObject;
        chosen?.SetActive(true);
    }
}
