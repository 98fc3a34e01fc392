using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Shows one object of several, that of the language.</summary>
public sealed class ObjectLangSwitcher : BaseLangSwitcher
{
    public VornAppUILangAndSceneObjectDictionary? langObjects;

    /// <summary>A language without an object shows that of "none", instead of the default language's.</summary>
    public bool uniMode;

    private VornAppUILang currentLang;

    public override void OnChangeLangUI(VornAppUILang newLang)
    {
        if (langObjects == null) return;
        // At first "none" is the current language, though nothing is shown yet.
        if (newLang == currentLang && newLang != VornAppUILang.none) return;
        var otherwise = uniMode ? VornAppUILang.none : AppSettings.instance.ui.defaultLang;
        currentLang = langObjects.ContainsKey(newLang) ? newLang : otherwise;
        foreach (var candidate in langObjects.Values)
            if (candidate) candidate.SetActive(false);
        // An entry without an object shows nothing.
        if (langObjects.TryGetValue(currentLang, out var shown) || langObjects.TryGetValue(VornAppUILang.none, out shown))
            shown?.SetActive(true);
    }
}
