using System.Text.RegularExpressions;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>Finds misspelt commands, which a running script passes over in silence.</summary>
public static partial class ScriptCheck
{
    /// <summary>Names the first words that are neither commands nor macros or labels of this script; null when there are none.</summary>
    public static string? Fault(string script)
    {
        var root = new ScenarioEntry();
        ScenarioText.Parse(new() { lines = script.Split('\n') }, root);
        var lines = LinesThatRun(root).ToArray();
        // A macro's parameters may stand for commands, too.
        var macroWords = lines.Where(words => words[0] == "macro").SelectMany(words => words[1..]);
        var macros = macroWords.Select(word => word.Split('=')[0]).ToArray();
        var labels = lines.Select(WordAfterGoto).OfType<string>().Select(LabelPattern).ToArray();
        var commands = lines.Select(words => CommandOf(words, labels));
        var unknown = commands.Where(word => word != null && !IsKnown(word) && !macros.Contains(word)).Distinct().ToArray();
        if (unknown.Length == 0) return null;
        return "the script has no command " + string.Join(", ", unknown.Select(word => $"\"{word}\""));
    }

    /// <summary>A label may stand before the command.</summary>
    private static string? CommandOf(string[] words, Regex[] labels)
    {
        var hasLabel = labels.Any(label => label.IsMatch(words[0]));
        return hasLabel ? words.ElementAtOrDefault(1) : words[0];
    }

    /// <summary>
    /// The marks "&lt;", "&gt;" and "^" leave a loop or the script, and "*" begins a line that other code reads. What a variable stands for
    /// is known only when the script runs.
    /// </summary>
    private static bool IsKnown(string word) =>
        ScenarioStages.StageInfos.ContainsKey(word) || word is "<" or ">" or "^" or ['*', ..] || word.Contains('[');

    /// <summary>The lines of a block, and of the blocks in it. Lines below any other command only name its objects.</summary>
    private static IEnumerable<string[]> LinesThatRun(ScenarioEntry block)
    {
        foreach (var line in block.subentries ?? [])
        {
            var words = NoWords().Replace(line.val_data, " ").Split([' ', '\r', '\t'], StringSplitOptions.RemoveEmptyEntries);
            // A quotation mark anywhere switches a line off, and an assignment has no command.
            if (words.Length == 0 || line.val_data.Contains('"') || line.val_data.Contains(":=")) continue;
            yield return words;
            // The first word may be a label.
            if (!words.Take(2).Any(word => word is "nested" or "if" or "macro")) continue;
            foreach (var inner in LinesThatRun(line)) yield return inner;
        }
    }

    private static string? WordAfterGoto(string[] words)
    {
        var place = Array.IndexOf(words, "goto");
        return place < 0 ? null : words.ElementAtOrDefault(place + 1);
    }

    private static Regex LabelPattern(string label) =>
        new($"^{string.Join(".+", Varying().Split(label).Select(Regex.Escape))}$", RegexOptions.NonBacktracking);

    /// <summary>Comments and objects.</summary>
    [GeneratedRegex(@"\([^()]*\)|\{[^{}]*\}|(?<!\S)@\S+")]
    private static partial Regex NoWords();

    /// <summary>A random range or a variable in a label.</summary>
    [GeneratedRegex(@"[0-9]+:[0-9]+|\[[^\]]*\]")]
    private static partial Regex Varying();
}
