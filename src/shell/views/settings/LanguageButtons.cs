using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Sets the language of the app. The buttons of all languages share one marker, which stays on the chosen button.</summary>
public sealed class LanguageSetButton : UIButton
{
    public Transform? Switcher;
    public VornAppUILang Language = VornAppUILang.en;

    /// <summary>
    /// When set, a grown-up is asked before the language changes. A child who cannot read would not find the old language again.
    /// </summary>
    public bool ParentalGate;

    /// <summary>Raised with the short name of the chosen language, such as "en".</summary>
    public Notice<string> OnLanguageChanged { get; set; } = new();

    /// <summary>The button may still move or grow, so it takes the marker in every frame.</summary>
    protected override void OnLateUpdate()
    {
        if (AppState.instance.currentLang == Language) Switcher?.SetLocalXY(Transform.TransformPoint(Vector3.Zero, Switcher.Parent));
    }

    protected override void OnClick()
    {
        if (ParentalGate && AppState.instance.currentLang != Language) this.AskGrownUp(Choose);
        else Choose();
    }

    private void Choose()
    {
        var isNew = AppState.instance.currentLang != Language;
        GameLanguage.Set(Language);
        // The promo icons still show the old language, so they are loaded again.
        if (isNew) CrossPromoHelper.RestartIcons();
        OnLanguageChanged.Raise(Language.ToString());
    }
}

/// <summary>Colours the label of the current language.</summary>
public sealed class LanguageColorButton : Script
{
    /// <summary>The text that gets the colour. If none is set, the text on the same object gets it.</summary>
    public RichText? Label;
    public VornAppUILang Language = VornAppUILang.en;

    [Authored] private Color activeColor = Color.White, passiveColor = new Color32(205, 69, 255, 255);

    protected override void OnWake() => AppState.instance.AppLanguageChanged += OnLanguageChanged;
    protected override void OnStart() => Show(AppState.instance.currentLang);

    protected override void OnDestroy()
    {
        if (AppState.instance is { Alive: true } state) state.AppLanguageChanged -= OnLanguageChanged;
    }

    private void OnLanguageChanged(LanguageChangedEventArgs change) => Show(change.CurrentLanguage);

    private void Show(VornAppUILang current)
    {
        var label = Label ? Label : GetComponent<RichText>();
        label?.Color = current == Language ? activeColor : passiveColor;
    }
}
