using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Content;

public enum RichTextTypes { RichText, RichTextUI }

/// <summary>
/// Gives a caption a preset of settings for each language. The caption keeps its words, font and material. A language without a preset
/// changes nothing.
/// </summary>
public sealed class RichTextLocalize : Script
{
    public sealed class Preset
    {
        public string name = "";

        /// <summary>
        /// Fields of <see cref="TextSettings"/> as JSON, such as <c>{"fontSize": 60, "alignment": 3}</c>. The alignment is written as its
        /// number, because its name would have no effect. Fields that are left out keep the caption's value.
        /// </summary>
        public string richTextData = "";
    }

    public sealed class LangPresetPair
    {
        public VornAppUILang lang;
        public string presetName = "";
    }

    public bool debugMode;

    /// <summary>The kind of caption that is added when the object has none.</summary>
    public RichTextTypes richTextType;
    public List<LangPresetPair> langRichTexts = [];

    /// <summary>Used for a language whose preset does not exist.</summary>
    public Preset? defaultPreset;
    public List<Preset> presets = [];
    public VornAppUILang currentLang;

    public LangPresetPair? FindLangRichTextPair(VornAppUILang lang) => langRichTexts.Find(pair => pair.lang == lang);
    public Preset? FindPreset(string name) => presets.Find(preset => preset.name == name);

    public void OnLocalizeEvent()
    {
        Trace(nameof(OnLocalizeEvent));
        currentLang = TextLanguage.Current;
        if (currentLang != VornAppUILang.none) Load();
    }

    public void Load()
    {
        Trace(nameof(Load));
        if (FindLangRichTextPair(currentLang) is not { } pair) return;
        var preset = FindPreset(pair.presetName) ?? defaultPreset;
        if (preset is not { richTextData: { Length: > 0 } data }) return;
        var kind = richTextType == RichTextTypes.RichText ? typeof(RichText) : typeof(RichTextUI);
        var caption = GetComponent<RichTextBase>() ?? (RichTextBase)SceneObject.AddComponent(kind);
        Trace(data);
        caption.SettingsFromJson(data);
    }

    protected override void OnEnable()
    {
        Localization.Changed += OnLocalizeEvent;
        // A caption without a LocalizedText gets no preset until the language changes, for old scenes.
        if (GetComponent<LocalizedText>() is not { } words) return;
        // A new term loads the preset again, even while the language stays the same.
        words.Localized += OnLocalized;
        // The words were set before any script woke, so the first event has been missed.
        OnLocalizeEvent();
    }

    protected override void OnDisable()
    {
        Localization.Changed -= OnLocalizeEvent;
        GetComponent<LocalizedText>()?.Localized -= OnLocalized;
    }

    private void OnLocalized(LocalizedText words) => OnLocalizeEvent();

    private void Trace(string step)
    {
        if (debugMode) EngineConsole.Log($"{nameof(RichTextLocalize)} : {step}");
    }
}
