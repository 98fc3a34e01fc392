using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// The base of components that act at their start, and again whenever the <see cref="LocalizedText"/> on the same object has set its words.
/// </summary>
public abstract class LocalizeListener : Script
{
    private LocalizedText? source;

    public abstract void OnLocalize();

    public void SubscribeToLocalizeEvent()
    {
        Unsubscribe();
        source = GetComponent<LocalizedText>();
        // An object without localised words, such as a picture, follows each change of the language.
        if (source is { Term.Length: > 0 }) source.Localized += OnLocalized;
        else Localization.Changed += OnLocalize;
    }

    protected override void OnWake() => SubscribeToLocalizeEvent();
    protected override void OnStart() => OnLocalize();
    protected override void OnDestroy() => Unsubscribe();

    private void OnLocalized(LocalizedText text) => OnLocalize();

    private void Unsubscribe()
    {
        source?.Localized -= OnLocalized;
        Localization.Changed -= OnLocalize;
    }
}
