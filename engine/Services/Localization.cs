namespace Kelvo.Engine;

/// <summary>
/// Knows the current language and its terms. Each language has a text file with lines such as "TERM: text". A term that is missing there is
/// taken from the file of the language without its region, such as "es" for "es-MX", and then from the English file.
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
        Settled = null;
        Folder = "Texts";
    });

    public static Language English => new("English", "en");

    /// <summary>Raised after the language has changed and the texts in all scenes have been updated.</summary>
    public static event Action? Changed;

    /// <summary>
    /// Raised after <see cref="Changed"/>, when every caption also has its size and font for the language. Code that measures captions
    /// listens to this event.
    /// </summary>
    public static event Action? Settled;

    /// <summary>The folder that holds a file for each language, such as "Texts/en" and "Texts/zh-TW".</summary>
    public static string Folder { get; set; } = "Texts";

    /// <summary>
    /// The languages that were declared. When none were declared, the languages come from the file "Texts/languages", with lines such as
    /// "zh-TW: Chinese (Traditional)".
    /// </summary>
    public static IReadOnlyList<Language> Languages
    {
        get
        {
            if (Enabled.Count == 0) Enabled.AddRange(TermsOf("languages").Select(t => new Language(t.Value, t.Key)));
            if (Enabled.Count == 0) Enabled.Add(English);
            return Enabled;
        }
    }

    /// <summary>The English name of the current language. Setting an unknown language changes nothing.</summary>
    public static string CurrentLanguage { get => current.Name; set => Set(value); }
    public static string CurrentCode { get => current.Code; set => Set(value); }

    public static void Declare(IEnumerable<Language> languages)
    {
        Enabled.Clear();
        Enabled.AddRange(languages);
    }

    /// <summary>
    /// Finds a language by name or code. Capital letters and dashes make no difference. When no language has the code "zh", this finds the
    /// first language whose code begins with "zh-".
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
        Settled.Raise();
        return true;
    }

    /// <summary>
    /// Returns the text in the current language, or else in the language without its region, or in English. Null if none has it.
    /// </summary>
    public static string? Text(string term)
    {
        var withoutRegion = current.Code.Split('-')[0];
        return TermsOf(current.Code).GetValueOrDefault(term)
            ?? TermsOf(withoutRegion).GetValueOrDefault(term)
            ?? TermsOf("en").GetValueOrDefault(term);
    }

    /// <summary>The codes of the languages that have texts, but not this one.</summary>
    public static IEnumerable<string> CodesWithout(string term)
    {
        var written = Languages.Select(language => language.Code).Where(code => Assets.Load<TextAsset>($"{Folder}/{code}"));
        return written.Where(code => !TermsOf(code).ContainsKey(term));
    }

    private static Dictionary<string, string> TermsOf(string code)
    {
        if (Terms.TryGetValue(code, out var known)) return known;
        Dictionary<string, string> terms = new(StringComparer.OrdinalIgnoreCase);
        foreach (var game in GameFolders.Paths) ReadTerms($"{game}/Texts/{code}", terms);
        // The shared file is read last, so that its texts replace the texts of games that use the same terms.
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
