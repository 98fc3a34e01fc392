namespace Kelvo.Sounds;

/// <summary>
/// What is heard in play. Games join lines, so a translator who reads one line alone cannot see whether the whole sentence is right. The
/// English line tells in its option "heard" what is said before and after it, for all languages.
/// </summary>
public sealed class Sentences(SoundBook book)
{
    private const string TheLine = "_";

    /// <summary>
    /// The lines that stand for all others of their kind: numbers that ask for the singular, for a few and for many, and foods of every
    /// gender, one of them in the plural.
    /// </summary>
    private static readonly Dictionary<string, string[]> Kinds = new()
    {
        ["NUMBER"] = ["1", "2", "5"],
        ["LETTER"] = ["_LETTERS/A", "_LETTERS/B", "_LETTERS/O"],
        ["FOOD"] = ["STRAWBERRY", "LEMON", "APPLE", "GRAPES"],
        ["ANIMAL"] = ["TIGER", "PANDA", "MONKEY"],
    };

    private readonly Dictionary<string, Recipe> lines = book.Recipes.Where(recipe => recipe.Text is not null)
        .ToDictionary(line => line.Name);

    /// <summary>The sentences that the line is part of: one for each line that may stand beside it.</summary>
    /// <exception cref="FormatException">The option names a line that does not exist in this language.</exception>
    public IEnumerable<string> With(Recipe line)
    {
        var slash = line.Name.IndexOf('/');
        var language = line.Name[..slash];
        var name = line.Name[(slash + 1)..];
        var heard = lines.GetValueOrDefault($"en/{name}")?.Options.GetValueOrDefault(Recipe.Heard) ?? TheLine;
        string[][] parts = [.. heard.Split(' ').Select(part => part == TheLine ? [name] : Kinds.GetValueOrDefault(part, [part]))];
        return Enumerable.Range(0, parts.Max(part => part.Length)).Select(Sentence);

        string Sentence(int index) => string.Join(' ', parts.Select(part => Words(part[index % part.Length])));

        string Words(string part) => lines.TryGetValue($"{language}/{part}", out var said)
            ? said.Text!.Replace(" | ", " ").Replace("+", "")
            : throw new FormatException($"{line.Place}: \"{part}\" is heard with this line, but {language} has no such line");
    }
}
