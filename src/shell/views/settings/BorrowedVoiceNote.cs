using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Shell;

/// <summary>A note that is visible while the game speaks another language than it shows.</summary>
public sealed class BorrowedVoiceNote : Script
{
    /// <summary>Texts in "enGB" with the voice "en" do not count as two languages, so only the beginning of the name is compared.</summary>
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
