using System.Text.RegularExpressions;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>Finds misspelt commands. A running script ignores them without a message.</summary>
public static partial class ScriptCheck
{
    /// <summary>Returns a message with all unknown commands of the script, or null if there are none.</summary>
    public static string? Fault(string script)
    {
        var root = new ScenarioEntry();
        ScenarioText.Parse(new() { lines = script.Split('\n') }, root);
        var lines = LinesThatRun(root).ToArray();
        var defined = lines.SelectMany(DefinedByMacro).ToArray();
        // A label looks like any other word at the start of a line. Only the command "goto" tells which words are labels.
        var labels = lines.Select(WordAfterGoto).OfType<string>().Select(LabelPattern).ToArray();
        var unknown = lines.Select(CommandOf).OfType<string>().Where(word => !IsCommand(word)).Distinct().ToArray();
        if (unknown.Length == 0) return null;
        return "the script has no command " + string.Join(", ", unknown.Select(word => $"\"{word}\""));

        bool IsCommand(string word) => IsKnown(word) || defined.Contains(word);

        string? CommandOf(string[] words)
        {
            if (IsCommand(words[0])) return words[0];
            var hasLabel = labels.Any(label => label.IsMatch(words[0]));
            return hasLabel ? words.ElementAtOrDefault(1) : words[0];
        }
    }

    /// <summary>
    /// The marks "&lt;", "&gt;" and "^" leave a loop or the script. A line such as "*anim CLIP" is not for the script, but for
    /// PromoAnimationScenario. A word with a variable in brackets is accepted, because its value is known only when the script runs.
    /// </summary>
    private static bool IsKnown(string word) =>
        ScenarioStages.StageInfos.ContainsKey(word) || word is "<" or ">" or "^" or ['*', ..] || word.Contains('[');

    /// <summary>
    /// Gives the lines of a block, and the lines below "nested", "if" and "macro". Lines below other commands only name objects, so they
    /// are left out.
    /// </summary>
    private static IEnumerable<string[]> LinesThatRun(ScenarioEntry block)
    {
        foreach (var line in block.subentries ?? [])
        {
            var words = NoWords().Replace(line.val_data, " ").Split([' ', '\r', '\t'], StringSplitOptions.RemoveEmptyEntries);
            // A line with a quotation mark is switched off, and a line with an assignment has no command.
            if (words.Length == 0 || line.val_data.Contains('"') || line.val_data.Contains(":=")) continue;
            yield return words;
            // The first word may be a label. Then the command is the second word.
            if (!words.Take(2).Any(word => word is "nested" or "if" or "macro")) continue;
            foreach (var inner in LinesThatRun(line)) yield return inner;
        }
    }

    /// <summary>
    /// The line "macro twice DO=anim" defines the command "twice". Its parameter "DO" can stand for a command in the lines of the macro, so
    /// "DO" counts as a command too.
    /// </summary>
    private static IEnumerable<string> DefinedByMacro(string[] words)
    {
        var definition = words switch
        {
            ["macro", .. var rest] => rest,
            [_, "macro", .. var restAfterLabel] => restAfterLabel,
            _ => [],
        };
        return definition.Select(word => word.Split('=')[0]);
    }

    private static string? WordAfterGoto(string[] words)
    {
        var place = Array.IndexOf(words, "goto");
        return place < 0 ? null : words.ElementAtOrDefault(place + 1);
    }

    /// <summary>
    /// The word after "goto" may stand for several labels: "goto step1:3" jumps to "step1", "step2" or "step3". So the pattern accepts any
    /// text in place of the random range "1:3", and in place of a variable.
    /// </summary>
    private static Regex LabelPattern(string label) =>
        new($"^{string.Join(".+", Varying().Split(label).Select(Regex.Escape))}$", RegexOptions.NonBacktracking);

    /// <summary>Matches comments in parentheses, and objects such as {NAME} or @NAME. They are no words of a command.</summary>
    [GeneratedRegex(@"\([^()]*\)|\{[^{}]*\}|(?<!\S)@\S+")]
    private static partial Regex NoWords();

    /// <summary>Matches a random range or a variable.</summary>
    [GeneratedRegex(@"[0-9]+:[0-9]+|\[[^\]]*\]")]
    private static partial Regex Varying();
}
