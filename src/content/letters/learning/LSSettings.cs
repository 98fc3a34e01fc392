using System.Text.Json;
using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Content;

/// <summary>The JSON text of each table of <see cref="LSSettings"/>.</summary>
public sealed class LSDataStorage : DataAsset
{
    public string sceneTypes = "{}";
    public string langCharGroups = "{}";
    public string charsRating = "{}";
    public string langsBadWordsIntersections = "{}";
    public string langsBadWords = "{}";
    public string sceneFoodExceptions = "{}";
}

/// <summary>What the letter learning system teaches, in which order, and how far the child has come.</summary>
public sealed partial class LSSettings : DataAsset, IStoreHooks
{
    public const float InitialRating = 1;

    public bool testMode;

    /// <summary>A letter that is rated above this counts as learned.</summary>
    public float learnedCharRating = 10;

    public VornAppUILang testLang;
    [NotCopied] public SceneTypesDictionary sceneTypes = new();
    [NotCopied] public LangCharGroupsDictionary langCharGroups = new();
    [NotCopied] public CharsRatingDictionary charsRating = new();

    /// <summary>For each language, all languages whose rude words must not be spelt.</summary>
    [NotCopied] public LangsBadWordsIntersectionsDictionary langsBadWordsIntersections = new();

    [NotCopied] public LangsBadWordsDictionary langsBadWords = new();

    /// <summary>The foods that a scene cannot show.</summary>
    [NotCopied] public SceneFoodExceptionsDictionary sceneFoodExceptions = new();

    public static LSDataStorage DataStorage => LoadOrNew<LSDataStorage>("LSDataStorage");

    /// <summary>The language of the letters that the child sees and hears.</summary>
    public VornAppUILang currentLang => Enum.TryParse(QX_LoadFoodByLang.gameLang, out VornAppUILang language) ? language : VornAppUILang.en;

    public CharRating[] CurrentRatings => charsRating.GetValueOrDefault(currentLang) ?? [];

    void IStoreHooks.BeforeStoring() { }

    void IStoreHooks.AfterLoading() => Load();

    /// <summary>Reads all tables from <see cref="DataStorage"/>. An entry that cannot be read is logged and skipped.</summary>
    public void Load()
    {
        var data = DataStorage;
        sceneTypes = new(Entries(nameof(sceneTypes), data.sceneTypes, scene => scene, type => Member<SceneType>(Text(type))));
        langCharGroups = new(Lists(nameof(langCharGroups), data.langCharGroups, Language, chars => new LangGroup(chars)));
        charsRating = new(Lists(nameof(charsRating), data.charsRating, Language, CharRating.Deserialize));
        langsBadWordsIntersections = new(Lists(nameof(langsBadWordsIntersections), data.langsBadWordsIntersections, Language, Language));
        langsBadWords = StoredBadWords(data);
        sceneFoodExceptions = new(Lists(nameof(sceneFoodExceptions), data.sceneFoodExceptions, scene => scene, Member<FoodName>));
    }

    /// <summary>Gives the initial rating to every letter that has no rating yet.</summary>
    public void RecreateCharsRating()
    {
        foreach (var (language, groups) in langCharGroups)
        {
            var rated = charsRating.GetValueOrDefault(language) ?? [];
            var letters = (groups ?? []).SelectMany(group => group.chars).Select(char.ToString);
            var unrated = letters.Except(rated.Select(r => r.chr));
            charsRating[language] = [.. rated, .. unrated.Select(letter => new CharRating(letter, InitialRating))];
        }
    }

    public void ShowCurrentLangCharRatings()
    {
        foreach (var letter in CurrentRatings) LearningLog.Say(FormattableString.Invariant($"{letter.chr} : {letter.rating}"));
    }

    /// <summary><see cref="Load"/> reads this table with all others, and <see cref="LangBadWordsInit"/> reads it alone.</summary>
    private LangsBadWordsDictionary StoredBadWords(LSDataStorage data) =>
        new(Lists(nameof(langsBadWords), data.langsBadWords, Language, word => word));

    private Dictionary<TKey, TItem[]> Lists<TKey, TItem>(string name, string json, Func<string, TKey> key, Func<string, TItem> item)
        where TKey : notnull =>
        Entries(name, json, key, list =>
        {
            var items = new List<TItem>();
            foreach (var entry in list.EnumerateArray()) Attempt(name, () => items.Add(item(Text(entry))));
            return items.ToArray();
        });

    private Dictionary<TKey, TValue> Entries<TKey, TValue>(
        string name, string json, Func<string, TKey> key, Func<JsonElement, TValue> value)
        where TKey : notnull
    {
        var table = new Dictionary<TKey, TValue>();
        Attempt(name, () =>
        {
            using var document = JsonDocument.Parse(JsonText.Checked(json));
            foreach (var entry in document.RootElement.EnumerateObject()) Attempt(name, () => table[key(entry.Name)] = value(entry.Value));
            this.Trace($"<color=#00fc00>LOAD</color> : {name} SUCCESS!");
        });
        return table;
    }

    private static void Attempt(string table, Action read)
    {
        try { read(); }
        catch (Exception e) when (e is JsonException or FormatException or InvalidOperationException)
        {
            EngineConsole.Error($"LSDataStorage: {table}: {e.Message}");
        }
    }

    private static string Text(JsonElement value) => value.GetString() ?? throw new FormatException("a text is null");

    private static VornAppUILang Language(string name) => Member<VornAppUILang>(name);

    private static T Member<T>(string name) where T : struct, Enum =>
        name.TryParseMember(out T member) ? member : throw new FormatException($"\"{name}\" is no {typeof(T).Name}");
}
