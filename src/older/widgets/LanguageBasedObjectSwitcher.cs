using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Shows the objects that are listed for the interface's language, and hides those of the other languages.</summary>
public sealed class LanguageBasedObjectSwitcher : Script
{
    /// <summary>Has no effect.</summary>
    public bool AutoSetup;

    /// <summary>If the list has no entry for the interface's language, the objects of this language are shown.</summary>
    public VornAppUILang DefaultLanguage;
    public LocalizedObjectsData LocalizedObjects = [];

    public void Apply(VornAppUILang language)
    {
        // An object can be listed for several languages, so showing comes last.
        Hide(language);
        Show(language);
    }

    public void Hide(VornAppUILang currentLanguage)
    {
        foreach (var (language, objects) in LocalizedObjects)
            if (language != currentLanguage) SwitchObjects(objects.Value, state: false);
    }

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
