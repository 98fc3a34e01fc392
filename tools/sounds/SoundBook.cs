/*
 * Reads the description files into one ordered table of recipes and compares it with the sound
 * files on disk. ReadFile groups lines into blocks, Parse turns a block into a recipe, and Add
 * puts it into the scope if it defines a phrase or speaker, else into the table. The scope fills
 * during reading, so a phrase or speaker must stand before the sounds that use it.
 */
using System.Text.RegularExpressions;

namespace Kelvo.Sounds;

/// <summary>
/// The text files that describe all sounds: the shared one, those of single languages and those beside scenes. A line at the margin
/// begins a sound, indented lines belong to it. Speakers and phrases of the shared file serve all; those of another only that file.
/// </summary>
public sealed partial class SoundBook
{
    public const string FileName = "sounds.txt";

    private const string LanguageFiles = "voice.*.txt";

    private readonly string assets;
    /// <summary>
    /// Ignores case, so "Ding" and "ding" are one sound and the second is refused.
    /// </summary>
    private readonly OrderedDictionary<string, Recipe> recipes = new(StringComparer.OrdinalIgnoreCase);

    private SoundBook(string assets) => this.assets = assets;

    public IReadOnlyList<Recipe> Recipes => recipes.Values;

    /// <exception cref="FormatException">With the file and line of the fault.</exception>
    public static SoundBook Read(string assets)
    {
        var book = new SoundBook(assets);
        var shared = book.ReadFile(Path.Combine(assets, FileName), new([], []));
        var languages = Directory.GetFiles(assets, LanguageFiles);
        var scenes = Directory.GetFiles(Path.Combine(assets, "scenes"), FileName, SearchOption.AllDirectories);
        // Each file gets its own copies, so what it defines does not leak into the next. Sorting
        // makes the order independent of how the file system lists files.
        foreach (var file in languages.Concat(scenes).Order())
            book.ReadFile(file, new(new(shared.Speakers), new(shared.Phrases)));
        return book;
    }

    public string FileOf(Recipe recipe) => Path.Combine(assets, "resources", recipe.Path + ".ogg");

    /// <summary>The sounds whose file is missing or was made from another description.</summary>
    public IEnumerable<Recipe> OutOfDate() => Recipes.Where(recipe => !OggFile.HasStamp(FileOf(recipe), recipe.Stamp));

    /// <summary>The names of sound files that nothing describes.</summary>
    public IEnumerable<string> Strays()
    {
        // Names are taken relative to this folder to match those of recipes: Sounds/en/HELLO.ogg
        // becomes en/HELLO.
        var folder = Path.Combine(assets, "resources", "Sounds");
        return Directory.EnumerateFiles(folder, "*.ogg", SearchOption.AllDirectories)
            .Select(file => Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/'))
            .Where(name => !recipes.ContainsKey(name));
    }

    private Scope ReadFile(string file, Scope scope)
    {
        // Lines are numbered before blanks and # comments drop out, so a place names the true
        // line.
        var lines = File.ReadAllLines(file).Select((text, index) => (Text: text, Number: index + 1))
            .Where(line => line.Text.Trim() is not ("" or ['#', ..])).ToArray();
        var start = 0;
        while (start < lines.Length)
        {
            var head = lines[start];
            var end = start + 1;
            while (end < lines.Length && char.IsWhiteSpace(lines[end].Text[0])) end++;
            // The range copies its part of the array at once, so moving start on does not change
            // what the lazy Select yields.
            var indented = lines[(start + 1)..end].Select(line => line.Text);
            start = end;

            var place = $"{Path.GetRelativePath(assets, file)}:{head.Number}";
            try
            {
                var recipe = Parse(head.Text, indented, scope) with { Place = place };
                Add(recipe, scope);
            }
            catch (FormatException e) { throw new FormatException($"{place}: {e.Message}"); }
        }
        return scope;
    }

    private static Recipe Parse(string head, IEnumerable<string> lines, Scope scope)
    {
        var match = Head().Match(head);
        if (!match.Success) throw new FormatException($"not a sound: {head}");
        // A bare word such as loop is stored with an empty value, which is enough for Has. Of two
        // equal keys the last wins.
        var options = new Dictionary<string, string>();
        foreach (var option in match.Groups["option"].Captures.Select(capture => capture.Value.Split('=', 2)))
            options[option[0]] = option.ElementAtOrDefault(1)?.Trim('"') ?? "";
        var text = match.Groups["text"].Success ? match.Groups["text"].Value : null;
        // The spread runs the lazy lines here, so an unknown phrase fails inside ReadFile's try
        // and gets its place.
        return new(match.Groups["name"].Value, text, options, [.. lines.Select(line => Phrase().Replace(line.Trim(), Notes))]);

        string Notes(Match name) => scope.Phrases.GetValueOrDefault(name.Groups[1].Value) ?? throw new FormatException($"no phrase {name}");
    }

    private void Add(Recipe recipe, Scope scope)
    {
        // Assignment replaces an earlier phrase, so a file may override a shared one for itself.
        // Its lines have been through Parse, so it may use phrases defined before it.
        if (recipe is { Name: "phrase", Text: { } phrase }) scope.Phrases[phrase] = string.Join(' ', recipe.Lines);
        else if (recipe is { Name: "speaker", Text: { } speaker }) scope.Speakers[speaker] = recipe;
        else if (!recipes.TryAdd(recipe.Name, recipe.Text is null ? recipe : WithSpeaker(recipe, scope)))
            throw new FormatException($"{recipe.Name} is already described at {recipes[recipe.Name].Place}");
    }

    /// <summary>The line with the settings of its speaker, and with those of the speaker's words that it uses.</summary>
    private static Recipe WithSpeaker(Recipe line, Scope scope)
    {
        var language = line.Name.Split('/')[0];
        // For en/HELLO, speaker=mum looks up "en-mum"; without the option it is "en".
        var name = line.Options.TryGetValue("speaker", out var role) ? $"{language}-{role}" : language;
        var speaker = scope.Speakers.GetValueOrDefault(name) ?? throw new FormatException($"no speaker \"{name}\"");
        // Only words that occur in the text are kept, since lines count in the stamp: changing a
        // word's sound then outdates just the lines that say it.
        var words = speaker.Lines.Where(word => Regex.IsMatch(line.Text!, $@"\b{word.Split(':')[0].Trim()}\b", RegexOptions.IgnoreCase));
        // DistinctBy keeps the first of equal keys, so the line's own options must come first to
        // win over the speaker's.
        var options = line.Options.Concat(speaker.Options).DistinctBy(option => option.Key).ToDictionary();
        return line with { Options = options, Lines = [.. words, .. line.Lines] };
    }

    /// <summary>
    /// The name is matched lazily and ends where only text and options follow: "bell tempo=90 loop"
    /// gives the name bell and two options.
    /// </summary>
    [GeneratedRegex("""^(?<name>[^"=]+?)(\s+"(?<text>[^"]*)")?(\s+(?<option>[\w-]+(=("[^"]*"|[^\s"]+))?))*\s*$""")]
    private static partial Regex Head();

    [GeneratedRegex(@"\$(\w+)")]
    private static partial Regex Phrase();

    private sealed record Scope(Dictionary<string, Recipe> Speakers, Dictionary<string, string> Phrases);
}
