namespace Kelvo.Engine;

/// <summary>
/// Knows the current language and its terms. Each language has a text file of "TERM: text" lines; what is missing there comes in English.
/// </summary>
public static class Localization
{
    private static readonly List<Language> Enabled = [];
    private static readonly Dictionary<string, Dictionary<string, string>> Terms = [];
    private static Language current = English;

    static Localization() => Statics.OnReset(() =>
    {
        Enabled.Clear();
        Terms.Clear();
        current = English;
        Changed = null;
        Folder = "Texts";
    });

    public static Language English => new("English", "en");

    /// <summary>Raised when the language changed and all texts of the scenes have followed.</summary>
    public static event Action? Changed;

    /// <summary>The folder of the files, below the resources: "Texts/en", "Texts/zh-TW".</summary>
    public static string Folder { get; set; } = "Texts";

    /// <summary>The declared languages, else those of the file "Texts/languages" ("zh-TW: Chinese (Traditional)" lines).</summary>
    public static IReadOnlyList<Language> Languages
    {
        get
        {
            if (Enabled.Count == 0) Enabled.AddRange(TermsOf("languages").Select(t => new Language(t.Value, t.Key)));
            if (Enabled.Count == 0) Enabled.Add(English);
            return Enabled;
        }
    }

    /// <summary>The English name of the language; an unknown one changes nothing.</summary>
    public static string CurrentLanguage { get => current.Name; set => Set(value); }
    public static string CurrentCode { get => current.Code; set => Set(value); }

    public static void Declare(IEnumerable<Language> languages)
    {
        Enabled.Clear();
        Enabled.AddRange(languages);
    }

    /// <summary>
    /// Finds a language by name or code, in any case, with or without dashes. Where there is no plain "zh", that finds the first language
    /// like "zh-TW".
    /// </summary>
    public static Language? Find(string nameOrCode)
    {
        var plain = Language.Plain(nameOrCode);
        var byName = Languages.FirstOrDefault(l => Language.Plain(l.Name) == plain);
        var byCode = Languages.FirstOrDefault(l => Language.Plain(l.Code) == plain);
        return byName ?? byCode ?? Languages.FirstOrDefault(l => Language.Plain(l.Code.Split('-')[0]) == plain);
    }

    public static bool Set(string nameOrCode)
    {
        if (Find(nameOrCode) is not { } found) return false;
        if (found == current) return true;
        current = found;
        foreach (var text in Search.All<LocalizedText>(includeInactive: true)) text.Refresh();
        Changed.Raise();
        return true;
    }

    /// <summary>The text in the current language, else in English, else null.</summary>
    public static string? Text(string term) =>
        TermsOf(current.Code).GetValueOrDefault(term) ?? TermsOf("en").GetValueOrDefault(term);

    private static Dictionary<string, string> TermsOf(string code)
    {
        if (Terms.TryGetValue(code, out var known)) return known;
        Dictionary<string, string> terms = new(StringComparer.OrdinalIgnoreCase);
        foreach (var game in GameFolders.Paths) ReadTerms($"{game}/Texts/{code}", terms);
        // These come last: where a game has the same term, the shared text holds.
        ReadTerms($"{Folder}/{code}", terms);
        Terms[code] = terms;
        return terms;
    }

    private static void ReadTerms(string path, Dictionary<string, string> terms)
    {
        var text = Assets.Load<TextAsset>(path)?.Text ?? "";
        var number = 0;
        var firstFaulty = 0;
        foreach (var line in text.Split('\n'))
        {
            number++;
            if (line.StartsWith('#') || string.IsNullOrWhiteSpace(line)) continue;
            var colon = line.IndexOf(':');
            if (colon > 0) terms[line[..colon].Trim()] = line[(colon + 1)..].Trim().Replace("\\n", "\n");
            else if (firstFaulty == 0) firstFaulty = number;
        }
        if (firstFaulty > 0) EngineConsole.Error($"{path}:{firstFaulty}: a text is written as \"TERM: text\"");
    }
}
