using System.Text.Json.Nodes;
using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Content;

public enum RichTextTypes { RichText, RichTextUI }

/// <summary>
/// Gives a caption a preset of settings for each language. The caption keeps its words, font and material. In a language without a preset
/// it has its own settings.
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

    /// <summary>
    /// The caption's own values of the settings that the present preset has changed. They are [Authored], so that a copy of a changed
    /// caption has them too.
    /// </summary>
    [Authored] private string ownSettings = "";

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
        var data = DataOf(currentLang);
        if (data == "" && ownSettings == "") return;
        var kind = richTextType == RichTextTypes.RichText ? typeof(RichText) : typeof(RichTextUI);
        var caption = GetComponent<RichTextBase>() ?? (RichTextBase)SceneObject.AddComponent(kind);
        // The preset of the language that was spoken before must leave nothing behind. What a game has changed itself stays.
        if (ownSettings != "") caption.SettingsFromJson(ownSettings);
        ownSettings = data == "" ? "" : ValuesBefore(data, caption);
        Trace(data);
        if (data != "") caption.SettingsFromJson(data);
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

    /// <summary>Returns the present values of the settings that the preset names.</summary>
    private static string ValuesBefore(string preset, RichTextBase caption)
    {
        var named = JsonNode.Parse(preset)!.AsObject();
        var values = JsonNode.Parse(caption.SettingsToJson())!.AsObject();
        foreach (var name in values.Select(value => value.Key).ToArray())
            if (!named.ContainsKey(name)) values.Remove(name);
        return values.ToJsonString();
    }

    private string DataOf(VornAppUILang lang)
    {
        if (FindLangRichTextPair(lang) is not { } pair) return "";
        var preset = FindPreset(pair.presetName) ?? defaultPreset;
        return preset?.richTextData ?? "";
    }

    private void OnLocalized(LocalizedText words) => OnLocalizeEvent();

    private void Trace(string step)
    {
        if (debugMode) EngineConsole.Log($"{nameof(RichTextLocalize)} : {step}");
    }
}
