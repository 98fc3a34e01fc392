using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Shell;

/// <summary>Is seen only while the language has no voice of its own.</summary>
public sealed class BorrowedVoiceNote : Script
{
    /// <summary>A variant such as "enGB" has the voice of "en", which counts as its own.</summary>
    private static bool IsBorrowed => !GameLanguage.Name.StartsWith($"{GameLanguage.Spoken}", StringComparison.Ordinal);

    protected override void OnWake()
    {
        AppState.instance.AppLanguageChanged += OnLanguageChanged;
        Show();
    }

    protected override void OnDestroy()
    {
        if (AppState.instance is { Alive: true } state) state.AppLanguageChanged -= OnLanguageChanged;
    }

    private void OnLanguageChanged(LanguageChangedEventArgs change) => Show();

    private void Show() => SceneObject.SetActive(IsBorrowed);
}
