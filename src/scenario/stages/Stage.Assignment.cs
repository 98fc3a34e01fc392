using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Scenarios;

// Lines that set a variable:
//   [n] := 2 + 3          calculates
//   [n]$ := 1             sets a variable that only the block knows
//   [n] :== 2 + 3         stores the text " 2 + 3" without calculating
//   {arm} := Body/Arm     stores an object that is found below the line's own object
public partial class Stage
{
    private const string Assign = ":=";
    private const string Signs = "+-*/";

    public void AssignVariable(string line, ScenarioEntry entry) => AssignVariable(line, entry.obj_data);

    /// <summary>A line without ":=" sets nothing.</summary>
    public void AssignVariable(string line, EngineObject? bound)
    {
        var cut = line.IndexOf(Assign, StringComparison.Ordinal);
        if (cut < 0) return;
        var name = line[..cut].Trim();
        var value = line[(cut + Assign.Length)..];
        // The name already has its brackets, so the table must not add any.
        const bool brackets = false;
        var table = ScenarioPlayer.Globals;
        if (name.EndsWith('$'))
        {
            name = name[..^1].Trim();
            table = Locals;
        }
        if (name is ['{', .., '}'])
        {
            table.SetObjVar(name, Part(bound, value.Trim()), brackets);
            return;
        }
        var text = value.StartsWith('=') ? value[1..] : Calculate(value.Trim());
        table.SetVar(name, text, brackets);
    }

    private static EngineObject? Part(EngineObject? bound, string path)
    {
        if (path == "" || bound is not SceneObject root) return bound;
        // The path "/" means the first descendant.
        var whole = path == "/" ? path : $"/{path.Trim('/')}/";
        return ObjectUtils.FindPartial(root.Transform, whole)?.SceneObject;
    }

    /// <summary>
    /// Calculates from left to right. A sign applies to all numbers up to the next sign, so "1 + 2 3" is 6. If there is nothing to
    /// calculate, the text stays, except that numbers get their usual form: "hello 05" becomes "hello 5". Numbers and signs stand one blank
    /// apart: "3 +  4" is not calculated.
    /// </summary>
    private static string Calculate(string text)
    {
        var words = text.Split(' ');
        var result = 0.0;
        var changed = false;
        var pending = "";
        for (var i = 0; i < words.Length; i++)
        {
            // The empty word between two blanks counts as a sign that calculates nothing.
            if (Signs.Contains(words[i]))
            {
                pending = words[i];
                continue;
            }
            // If the word is a number, this also gives it its usual form.
            if (!ScriptNumbers.TryParseNumber(ref words[i], out var number)) continue;
            double? calculated = pending switch
            {
                "+" => result + number,
                "-" => result - number,
                "*" => result * number,
                "/" => result / number,
                _ => null,
            };
            changed |= calculated != null;
            result = calculated ?? number;
        }
        return changed ? ScriptNumbers.Write(result) : string.Join(' ', words);
    }
}
