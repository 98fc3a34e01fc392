using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace Kelvo.Sounds;

/// <summary>One sound: either a spoken text or lines of notes.</summary>
public sealed record Recipe(string Name, string? Text, IReadOnlyDictionary<string, string> Options, IReadOnlyList<string> Lines,
    string Stamp)
{
    /// <summary>
    /// The file below the resources, without extension. Most lie in Sounds; a name with a leading slash says its whole path.
    /// </summary>
    public string Path => Name.StartsWith('/') ? Name[1..] : $"Sounds/{Name}";

    public bool Has(string option) => Options.ContainsKey(option);

    public double Number(string option, double otherwise) =>
        Options.TryGetValue(option, out var value) ? double.Parse(value, CultureInfo.InvariantCulture) : otherwise;
}

/// <summary>The text file that describes all sounds. A line at the margin begins a sound, indented lines are its notes.</summary>
public sealed partial class SoundBook
{
    private readonly Dictionary<string, Recipe> speakers = [];
    private readonly Dictionary<string, string> phrases = [];
    private readonly List<Recipe> recipes = [];

    public IReadOnlyList<Recipe> Recipes => recipes;

    /// <summary>The speaker that the recipe names, else the one named like its first folder (the language).</summary>
    public Recipe SpeakerOf(Recipe recipe) =>
        speakers[recipe.Options.GetValueOrDefault("speaker") is { } name ? $"{Language(recipe)}-{name}" : Language(recipe)];

    public static SoundBook Read(string file)
    {
        var book = new SoundBook();
        var lines = File.ReadAllLines(file).Where(l => l.Trim() is not "" && !l.TrimStart().StartsWith('#')).ToArray();
        for (var i = 0; i < lines.Length;)
        {
            var head = lines[i++];
            var start = i;
            while (i < lines.Length && char.IsWhiteSpace(lines[i][0])) i++;
            book.Add(head, lines[start..i]);
        }
        return book;
    }

    private static string Language(Recipe recipe) => recipe.Name.Split('/')[0];

    private void Add(string head, string[] lines)
    {
        var match = Head().Match(head);
        if (!match.Success) throw new FormatException($"not a sound: {head}");
        var options = match.Groups["option"].Captures.Select(c => c.Value.Split('=', 2))
            .ToDictionary(o => o[0], o => o.ElementAtOrDefault(1) ?? "");
        var text = match.Groups["text"].Success ? match.Groups["text"].Value : null;
        var name = match.Groups["name"].Value;
        lines = [.. lines.Select(l => Phrase().Replace(l.Trim(), m => phrases[m.Groups[1].Value]))];

        if (name == "phrase") phrases[text!] = string.Join(' ', lines);
        else if (name == "speaker") speakers[text!] = new Recipe(text!, null, options, lines, "");
        else
        {
            var recipe = new Recipe(name, text, options, lines, "");
            recipes.Add(recipe with { Stamp = StampOf(recipe, head) });
        }
    }

    private string StampOf(Recipe recipe, string head)
    {
        var voice = recipe.Text is null
            ? ""
            : string.Join(' ', [.. SpeakerOf(recipe).Options.Select(o => $"{o}"), .. SpeakerOf(recipe).Lines]);
        var hash = SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', [voice, head, .. recipe.Lines])));
        return Convert.ToHexString(hash)[..16];
    }

    [GeneratedRegex("""^(?<name>[^"=]+?)(\s+"(?<text>[^"]*)")?(\s+(?<option>[\w-]+(=\S+)?))*\s*$""")]
    private static partial Regex Head();

    [GeneratedRegex(@"\$(\w+)")]
    private static partial Regex Phrase();
}
