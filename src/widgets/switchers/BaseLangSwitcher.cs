using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// The base class of components that adapt their object to the interface's language. <see cref="OnChangeLangUI"/> is called once when the
/// component wakes, and then whenever the language changes.
/// </summary>
public abstract class BaseLangSwitcher : Script
{
    public virtual void OnChangeLangUI(VornAppUILang newLang) { }

    protected virtual void DoInitAwake() { }

    protected sealed override void OnWake()
    {
        DoInitAwake();
        OnChangeLangUI(AppState.instance.currentLang);
        Messenger.Subscribe<VornAppUILang>(AMEvents.langUI, OnChangeLangUI);
    }

    protected sealed override void OnDestroy() => Messenger.Unsubscribe<VornAppUILang>(AMEvents.langUI, OnChangeLangUI);
}

/// <summary>An object for each language.</summary>
public sealed class VornAppUILangAndSceneObjectDictionary : SerializableDictionaryBase<VornAppUILang, SceneObject?>;
