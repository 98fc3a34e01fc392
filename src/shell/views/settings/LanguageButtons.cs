using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Makes its language that of the interface. All of them share one marker, which lies on the chosen one.</summary>
public sealed class LanguageSetButton : UIButton
{
    public Transform? Switcher;
    public VornAppUILang Language = VornAppUILang.en;

    /// <summary>Asks for a grown-up before the language changes: a child who cannot read would not find the way back.</summary>
    public bool ParentalGate;

    /// <summary>Tells the language's short name: "en", "ru" …</summary>
    public Notice<string> OnLanguageChanged { get; set; } = new();

    protected override void OnStart()
    {
        if (AppState.instance.currentLang == Language) TakeMarker();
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
        // The icons of other apps still speak the old language, so they are loaded anew.
        if (isNew) CrossPromoHelper.RestartIcons();
        TakeMarker();
        OnLanguageChanged.Raise(Language.ToString());
    }

    private void TakeMarker() => Switcher?.SetWorldXY(Transform.Position.x, Transform.Position.y);
}

/// <summary>Colours the label of the current language.</summary>
public sealed class LanguageColorButton : Script
{
    /// <summary>The text to colour; null means the one on the same object.</summary>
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
