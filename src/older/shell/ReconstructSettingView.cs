using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Shell;

/// <summary>Hides the button for reading modes in languages that have none, and moves other buttons into the gap.</summary>
public sealed class ReconstructSettingView : Script
{
    private static readonly VornAppUILang[] languagesWithReadingMode = [VornAppUILang.en, VornAppUILang.ru];

    public SceneObject? ReadingModeButton;

    /// <summary>The buttons that move when ReadingModeButton is hidden, with their places at that time.</summary>
    public List<TransformationData> ButtonsToMove = [];

    /// <summary>The places of the same buttons while ReadingModeButton is visible.</summary>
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
