using Kelvo.Engine;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Content;

/// <summary>This part adds missing entries to the tables. It is for authors, and the game never calls it.</summary>
public sealed partial class LSSettings
{
    /// <summary>A language without letters is refused with an error.</summary>
    public VornAppUILang TestLang
    {
        get => testLang;
        set
        {
            // The Russian messages come from older builds. They say, in this order: the language has no group, a group is empty, and the
            // language is missing in the groups.
            var groups = langCharGroups.GetValueOrDefault(value);
            if (groups is []) EngineConsole.Error("Этот язык не содержит ни одной группы!");
            foreach (var group in groups ?? [])
                if (group.chars == "") EngineConsole.Error("Группа пуста!");
            // A language whose groups are all empty is refused like a missing language.
            if (groups?.Any(group => group.chars != "") == true) testLang = value;
            else EngineConsole.Error("Этого языка нет в Char Groups!");
        }
    }

    private static IEnumerable<VornAppUILang> Supported => AppSettings.instance.ui.supportedLang.Where(l => l.Value).Select(l => l.Key);

    public void InitializeAll()
    {
        SceneTypesInit();
        LangCharGroupsInit();
        CharsRatingInit();
        LangsBadWordsIntersectionsInit();
        SceneFoodExceptionsInit();
        LangBadWordsInit();
    }

    public void SceneTypesInit()
    {
        foreach (var scene in Scenes.Names) sceneTypes.TryAdd(scene, SceneType.Teaching);
    }

    public void LangCharGroupsInit()
    {
        foreach (var language in Supported) langCharGroups.TryAdd(language, []);
        LangGroupsToUpper();
    }

    public void LangGroupsToUpper() =>
        langCharGroups = new(langCharGroups.ToDictionary(entry => entry.Key, entry => Array.ConvertAll(entry.Value, ToUpper)));

    private static LangGroup ToUpper(LangGroup group) => new(group.chars.ToUpperInvariant());

    public void CharsRatingInit() => RecreateCharsRating();

    public void ResetCharRatings()
    {
        charsRating = new();
        RecreateCharsRating();
        LearningLog.Say("CharsRating reset!");
    }

    public void LangsBadWordsIntersectionsInit()
    {
        foreach (var language in langCharGroups.Keys) langsBadWordsIntersections.TryAdd(language, [language]);
    }

    public void SceneFoodExceptionsInit()
    {
        foreach (var scene in Scenes.Names) sceneFoodExceptions.TryAdd(scene, []);
    }

    public void LangBadWordsInit()
    {
        // A list that an author has begun stays as it is.
        if (langsBadWords.Count > 0) return;
        langsBadWords = StoredBadWords(DataStorage);
        foreach (var language in Supported) langsBadWords.TryAdd(language, []);
    }

    /// <summary>Asks for a true letter and all false letters. A multiplier of 0 means the usual multiplier.</summary>
    public LSController.ReturnedData Test() => LSController.RequestChars(
        charsAlredyAtScene: [], LetterRequest.NoLimit, LetterRequest.AllLetters, trueHitRatingMultiplier: 0, falseHitRatingMultiplier: 0,
        dontReturnLastUsedTrueCharsCount: 0);

    public void SaveToFile(string json, string fileName, string folder)
    {
        Folders.Replace(FileOf(fileName, folder), json);
        this.Trace($"<color=#00fc00>SAVE</color> : {fileName} : {json}");
    }

    /// <summary>The result is null when there is no such file.</summary>
    public string? LoadFromFile(string fileName, string folder)
    {
        var file = FileOf(fileName, folder);
        if (!File.Exists(file))
        {
            this.Trace($"<color=red>LOAD</color> : {fileName} : NOT FOUND!");
            return null;
        }
        this.Trace($"<color=#00fc00>LOAD</color> : {fileName} : SUCCESS!");
        return File.ReadAllText(file);
    }

    private static string FileOf(string name, string folder) =>
        SafePath.Below(Path.Combine(folder, "LSSettings"), name + ".json") ?? throw new ArgumentException($"\"{name}\" is no file name");
}
