using System.Text.RegularExpressions;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Scenarios;

// How a line is read: variables, comments, jumps, assignments, then the command word and its arguments.
public sealed partial class Stage_Nested
{
    /// <summary>A line that contains this character is ignored.</summary>
    internal const char IgnoreEntry = '"';

    private static readonly char[] delimiters = [' ', '\r', '\n', '\t'];

    /// <summary>The result is null after the last line. A line that does nothing gives a stage that is finished from the start.</summary>
    private Stage? ParseStage(ScenarioEntry block, int index)
    {
        if (index >= block.subentries_count) return null;
        var entry = block.subentries![index];
        var line = entry.val_data.Trim();
        if (line.Contains(IgnoreEntry)) return new Stage();
        var assignAt = BlankComments(line).IndexOf(":=", StringComparison.Ordinal);
        var isAssignment = assignAt >= 0;
        // In the line "[x] := [y]", only [y] is replaced by its value.
        var valueAt = isAssignment ? assignAt + ":=".Length : 0;
        var withComments = line[..valueAt] + PremodifyData(line[valueAt..], entry);
        line = RemoveComments(withComments);
        var isJumping = scenario_thread.goto_label != "";
        if (isJumping && !Lands(ref line)) return new Stage();
        if (scenario_player.PrintTrace) scenario_thread.Log(withComments.WithTime());
        if (isAssignment)
        {
            AssignVariable(line, entry);
            return new Stage();
        }
        var words = line.Split(delimiters, StringSplitOptions.RemoveEmptyEntries);
        return words.Length == 0 ? new Stage() : Command(entry, words[0], words[1..]);
    }

    private Stage Command(ScenarioEntry entry, string word, string[] args)
    {
        DetectExitMode(ref word, ref args);
        if (ScenarioStages.StageInfos.TryGetValue(word, out var info))
        {
            var made = info.Creator().Setup(this, entry);
            (made as Stage_Nested)?.SetDepthBelow(this);
            made.Init(word, args);
            // If the new block has started a thread of its own, that thread runs the block, and this thread goes on with the next line.
            return made.scenario_thread == scenario_thread ? made : new Stage();
        }
        if (Stage_Macro.Find(word) is { } macro) return Call(macro, entry, args);
        // An unknown word can be a label. Without a jump to the label, the command behind it does not run.
        return new Stage();
    }

    private Stage_Nested Call(ScenarioEntry macro, ScenarioEntry call, string[] args)
    {
        var body = new Stage_Nested();
        body.SetDepthBelow(this);
        body.Setup(this, macro);
        body.Locals = Stage_Macro.Parameters(RemoveComments(macro.val_data), call, args);
        return body;
    }

    /// <summary>
    /// Replaces text variables by their values. Names of object variables are removed, and the line is bound to the variable's object
    /// instead. If the line names several objects, it is bound to the one that is found last.
    /// </summary>
    private string PremodifyData(string text, ScenarioEntry entry)
    {
        ScriptVariables[] tables = [Locals, ScenarioPlayer.Globals];
        foreach (var table in tables)
            foreach (var (key, value) in table.Texts) text = text.Replace(key, value);
        foreach (var table in tables)
            foreach (var (key, value) in table.Objects)
            {
                if (!text.Contains(key)) continue;
                text = text.Replace(key, " ");
                entry.obj_data = value;
            }
        // Names in braces that belong to no variable are removed too.
        return ObjectName().Replace(text, " ");
    }

    /// <summary>Replaces each comment by blanks of the same length, so that the rest of the line keeps its position.</summary>
    private string BlankComments(string text) =>
        scenario_player.UseBracketComments ? Comment().Replace(text, static comment => new(' ', comment.Length)) : text;

    /// <summary>
    /// During a jump, decides whether a line runs. A line that begins with the jump's label ends the jump and runs without the label. A
    /// line "nested" runs too, because the label may be inside its block.
    /// </summary>
    private bool Lands(ref string line)
    {
        var label = scenario_thread.goto_label;
        if (!BeginsWith(line, label)) return BeginsWith(line, "nested");
        scenario_thread.goto_label = "";
        line = line[label.Length..].TrimStart();
        return true;
    }

    private static bool BeginsWith(string line, string word) => line == word || line.StartsWith(word + " ", StringComparison.Ordinal);

    /// <summary>
    /// Reads the exit mark and removes it from the line. The mark is the last or the only word of the line: "&lt;" begins the next pass of
    /// the loop, "&gt;" leaves the loop, and "^" ends the thread.
    /// </summary>
    private void DetectExitMode(ref string word, ref string[] args)
    {
        var last = args.Length > 0 ? args[^1] : word;
        var mode = last switch
        {
            "<" => ExitMode.Continue,
            ">" => ExitMode.Break,
            "^" => ExitMode.Stop,
            _ => ExitMode.None,
        };
        if (mode == ExitMode.None) return;
        exitMode = mode;
        // Stop ends the whole thread, so the blocks around this block need no mark.
        if (mode != ExitMode.Stop) PropagateExitMode();
        if (args.Length > 0) args = args[..^1];
        else word = "";
    }

    /// <summary>A mark inside "if" blocks applies to the loop around them, so every block up to that loop gets the mark.</summary>
    private void PropagateExitMode()
    {
        var block = this;
        while (block is { isIf: true, parent_stage: Stage_Nested parent })
        {
            if (parent.exitMode != ExitMode.Stop) parent.exitMode = exitMode;
            block = parent;
        }
    }

    [GeneratedRegex(@"\{[^{}]*\}")]
    private static partial Regex ObjectName();
}
