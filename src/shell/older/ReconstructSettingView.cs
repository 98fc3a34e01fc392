using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Shell;

/// <summary>Closes the gap where a language has no reading modes to choose from.</summary>
public sealed class ReconstructSettingView : Script
{
    private static readonly VornAppUILang[] languagesWithReadingMode = [VornAppUILang.en, VornAppUILang.ru];

    public SceneObject? ReadingModeButton;

    /// <summary>The buttons that move up when there is no reading button, with their new places.</summary>
    public List<TransformationData> ButtonsToMove = [];

    /// <summary>The places of the same buttons when there is a reading button.</summary>
    [NotCopied] public List<TransformationData> DefaultTransforms { get; private set; } = [];

    protected override void OnWake() =>
        DefaultTransforms = [.. ButtonsToMove.Where(b => b.Transform).Select(b => new TransformationData(b.Transform!))];

    protected override void OnEnable()
    {
        AppState.instance.AppLanguageChanged += OnLanguageChanged;
        Arrange(AppState.instance.currentLang);
    }

    protected override void OnDisable()
    {
        if (AppState.instance is { Alive: true } state) state.AppLanguageChanged -= OnLanguageChanged;
    }

    private void OnLanguageChanged(LanguageChangedEventArgs change) => Arrange(change.CurrentLanguage);

    private void Arrange(VornAppUILang language)
    {
        var hasModes = languagesWithReadingMode.Contains(language);
        ReadingModeButton?.SetActive(hasModes);
        var places = hasModes ? DefaultTransforms : ButtonsToMove;
        foreach (var place in places) place.Apply();
    }
}
