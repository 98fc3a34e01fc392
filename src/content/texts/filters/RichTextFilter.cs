using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.RichTextFilters;

/// <summary>Changes one thing of a caption. A <see cref="RichTextPostProcessing"/> runs the filters.</summary>
public abstract class RichTextFilter : Script
{
    public abstract string FilterTitle { get; }
    public abstract void Apply(RichTextBase caption);
}

/// <summary>How a filter chooses its data.</summary>
public enum Mode { Single, PerLanguage, CustomSet }

/// <summary>
/// A filter with the same data for all languages, or with data by language or by set of languages. The data of the language "none" is used
/// for all languages that have no data. When that is left out too, the filter changes nothing.
/// </summary>
public abstract class RichTextFilter<TData> : RichTextFilter where TData : class
{
    public sealed class LanguageSetData
    {
        public VornAppUILang[] LanguageSet = [];
        public TData? FilterData;
    }

    public Mode mode;

    /// <summary>The data for all languages.</summary>
    public TData? singleData;
    public Dictionary<VornAppUILang, TData> langDataDictionary = [];

    /// <summary>The data by set of languages. If several sets have the same language, the first is used.</summary>
    public List<LanguageSetData> languageSetData = [];

    /// <summary>The language of the captions. When the app does not know it, an error is logged and the result is "none".</summary>
    public static VornAppUILang CurrentLanguage
    {
        get
        {
            var language = TextLanguage.Current;
            if (language == VornAppUILang.none) EngineConsole.Error("Can't parse localization language " + Localization.CurrentLanguage);
            return language;
        }
    }

    public sealed override void Apply(RichTextBase caption)
    {
        if (ChosenData() is { } data) Apply(caption, data);
    }

    public abstract void Apply(RichTextBase caption, TData data);

    private TData? ChosenData()
    {
        if (mode == Mode.Single) return singleData;
        return DataOf(CurrentLanguage) ?? DataOf(VornAppUILang.none);
    }

    private TData? DataOf(VornAppUILang language) => mode switch
    {
        Mode.PerLanguage => langDataDictionary.GetValueOrDefault(language),
        Mode.CustomSet => languageSetData.Find(entry => entry.LanguageSet.Contains(language))?.FilterData,
        _ => throw new ArgumentOutOfRangeException(nameof(mode)),
    };
}
