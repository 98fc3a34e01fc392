using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Has an object for each language, and shows only the object for the interface's language.</summary>
public sealed class ObjectLangSwitcher : BaseLangSwitcher
{
    public VornAppUILangAndSceneObjectDictionary? langObjects;

    /// <summary>
    /// Decides what is shown for a language that is not listed. If true, it is the object for "none". If false, it is the object for the
    /// default language, or the object for "none" if the default language is not listed either.
    /// </summary>
    public bool uniMode;

    private VornAppUILang currentLang;

    public override void OnChangeLangUI(VornAppUILang newLang)
    {
        if (langObjects == null) return;
        // Before the first call, currentLang is "none" although nothing is shown yet. So a call with "none" must not be skipped.
        if (newLang == currentLang && newLang != VornAppUILang.none) return;
        var otherwise = uniMode ? VornAppUILang.none : AppSettings.instance.ui.defaultLang;
        currentLang = langObjects.ContainsKey(newLang) ? newLang : otherwise;
        foreach (var candidate in langObjects.Values)
            if (candidate) candidate.SetActive(false);
        if (langObjects.TryGetValue(currentLang, out var shown) || langObjects.TryGetValue(VornAppUILang.none, out shown))
            shown?.SetActive(true);
    }
}
