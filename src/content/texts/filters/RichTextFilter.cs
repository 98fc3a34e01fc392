using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.RichTextFilters;

/// <summary>Changes one thing of a caption; a <see cref="RichTextPostProcessing"/> runs it.</summary>
public abstract class RichTextFilter : Script
{
    public abstract string FilterTitle { get; }
    public abstract void Apply(RichTextBase caption);
}

/// <summary>How a filter chooses its data.</summary>
public enum Mode { Single, PerLanguage, CustomSet }

/// <summary>A filter with data for all languages, for each one, or for sets of them. The language "none" stands for all others.</summary>
public abstract class RichTextFilter<TData> : RichTextFilter where TData : class, new()
{
    public sealed class LanguageSetData
    {
        public VornAppUILang[] LanguageSet = [];
        public TData? FilterData;
    }

    public Mode mode;

    /// <summary>When it is left out, it is taken from the caption as the filter wakes.</summary>
    public TData? singleData;
    public Dictionary<VornAppUILang, TData> langDataDictionary = [];

    /// <summary>The first set that holds the language counts.</summary>
    public List<LanguageSetData> languageSetData = [];

    /// <summary>The result is "none", with an error, when the captions are in a language that the app does not know.</summary>
    public static VornAppUILang CurrentLanguage
    {
        get
        {
            var language = TextLanguage.Current;
            if (language == VornAppUILang.none) EngineConsole.Error("Can't parse localization language " + Localization.CurrentLanguage);
            return language;
        }
    }

    /// <summary>Without data for the language it does nothing.</summary>
    public sealed override void Apply(RichTextBase caption)
    {
        if (ChosenData() is { } data) Apply(caption, data);
    }

    public abstract void Apply(RichTextBase caption, TData data);

    /// <summary>Data that leaves the caption as it is, where the filter can tell.</summary>
    protected virtual TData CreateFilterData(RichTextBase caption) => new();

    protected override void OnWake() => singleData ??= GetComponent<RichTextBase>() is { } caption ? CreateFilterData(caption) : new();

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
