using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Shell;

public sealed class FontSizeSettings
{
    /// <summary>At 0, the caption keeps its own size.</summary>
    public float FontSize;

    /// <summary>Whether the text shrinks and grows to fit.</summary>
    public bool AutoSize;

    /// <summary>The limits for AutoSize. Without limits of its own, an entry has those of a new caption.</summary>
    public float MinSize = 10, MaxSize = 100;

    public FontSizeSettings() { }

    public FontSizeSettings(float fontSize, bool autoSize, float minSize, float maxSize)
    {
        FontSize = fontSize;
        AutoSize = autoSize;
        MinSize = minSize;
        MaxSize = maxSize;
    }
}

public sealed class FontSizeOptionsByLanguage : SerializableDictionaryBase<VornAppUILang, FontSizeSettings>;

/// <summary>Sets the font size of the caption on the same object when the scene starts. Each language has its own size.</summary>
public sealed class EditRichTextSettingsByLanguage : Script
{
    /// <summary>The entry of the language "none" serves all languages that have no entry of their own.</summary>
    public FontSizeOptionsByLanguage FontSizes = [];

    /// <summary>The language that is used while the game is not playing.</summary>
    public VornAppUILang DebugLanguage;

    private RichTextBase caption = null!;

    public static VornAppUILang DefaultLanguage => VornAppUILang.none;
    public VornAppUILang CurrentLanguage => Game.Playing ? AppState.instance.currentLang : DebugLanguage;
    public FontSizeSettings CurrentRichTextSettings => new(caption.FontSize, caption.AutoSize, caption.MinSize, caption.MaxSize);

    public void SetFontSizeByLanguage()
    {
        var language = FontSizes.ContainsKey(CurrentLanguage) ? CurrentLanguage : DefaultLanguage;
        SetRichTextFont(FontSizes[language]);
    }

    public void SetRichTextFont(FontSizeSettings settings)
    {
        if (settings.FontSize > 0) caption.FontSize = settings.FontSize;
        caption.AutoSize = settings.AutoSize;
        caption.MinSize = settings.MinSize;
        caption.MaxSize = settings.MaxSize;
    }

    /// <summary>Stores the caption's present settings as the default entry.</summary>
    public void SaveDefaultSettings() => FontSizes[DefaultLanguage] = CurrentRichTextSettings;

    protected override void OnWake() => caption = GetComponent<RichTextBase>()!;
    protected override void OnStart() => SetFontSizeByLanguage();
}
