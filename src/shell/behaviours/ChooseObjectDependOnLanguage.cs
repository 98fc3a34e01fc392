using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Shell;

public sealed class LanguageSceneObjectPair
{
    public VornAppUILang Language;
    public SceneObject? SceneObject;
}

/// <summary>Shows the first object of the current language, or the default one.</summary>
public sealed class ChooseObjectDependOnLanguage : Script
{
    public List<LanguageSceneObjectPair> Pairs = [];
    public SceneObject? defaultObject;

    protected override void OnWake()
    {
        Apply(AppState.instance.currentLang);
        Messenger.Subscribe<VornAppUILang>(AMEvents.langUI, Apply);
    }

    protected override void OnDestroy() => Messenger.Unsubscribe<VornAppUILang>(AMEvents.langUI, Apply);

    private void Apply(VornAppUILang language)
    {
        foreach (var pair in Pairs) pair.SceneObject?.SetActive(false);
        defaultObject?.SetActive(false);
        (Pairs.Find(pair => pair.Language == language)?.SceneObject ?? defaultObject)?.SetActive(true);
    }
}
