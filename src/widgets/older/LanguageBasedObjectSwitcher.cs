/*
 * Applies the current language in OnStart and again at every langUI message, from OnWake until
 * OnDestroy. Apply switches off the lists of the other languages and then switches on the list of
 * the new one, or the default's. Both steps go through SwitchObjects, which skips empty entries.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Shows a list of objects for each language; the others' are hidden first.</summary>
public sealed class LanguageBasedObjectSwitcher : Script
{
    /// <summary>It is stored, but has no effect.</summary>
    public bool AutoSetup;

    /// <summary>Its objects stand in for a language without any.</summary>
    public VornAppUILang DefaultLanguage;
    public LocalizedObjectsData LocalizedObjects = [];

    public void Apply(VornAppUILang language)
    {
        // Hiding must come first: an object listed under two languages, or the default's list
        // standing in for a missing one, is switched off here and on again by Show.
        Hide(language);
        Show(language);
    }

    public void Hide(VornAppUILang currentLanguage)
    {
        foreach (var (language, objects) in LocalizedObjects)
            if (language != currentLanguage) SwitchObjects(objects.Value, state: false);
    }

    /// <summary>
    /// When neither language has a list, the empty fallback shows nothing.
    /// </summary>
    public void Show(VornAppUILang targetLanguage) =>
        SwitchObjects(LocalizedObjects.SafeGet(targetLanguage, or: DefaultLanguage)?.Value ?? [], state: true);

    public void ShowAll()
    {
        foreach (var objects in LocalizedObjects.Values) SwitchObjects(objects.Value, state: true);
    }

    public static void SwitchObjects(IEnumerable<SceneObject?> objects, bool state)
    {
        foreach (var target in objects)
            if (target) target.SetActive(state);
    }

    protected override void OnWake() => Messenger.Subscribe<VornAppUILang>(AMEvents.langUI, Apply);

    protected override void OnStart() => Apply(AppState.instance.currentLang);

    protected override void OnDestroy() => Messenger.Unsubscribe<VornAppUILang>(AMEvents.langUI, Apply);

    public sealed class LocalizedObjectsData : SerializableDictionaryBase<VornAppUILang, LocalizedObjectsList>;

    public sealed class LocalizedObjectsList
    {
        public List<SceneObject?> Value = [];
    }
}
