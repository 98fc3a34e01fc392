using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Scenarios;

// Reads lines such as "[n] := 2 + 3", "[n]$ := 1" for the block alone, "[n] :== as it stands", and "{arm} := Body/Arm" below the line's
// object.
public partial class Stage
{
    private const string Assign = ":=", Operators = "+-*/";

    public void AssignVariable(string line, ScenarioEntry entry) => AssignVariable(line, entry.obj_data);

    public void AssignVariable(string line, EngineObject? bound)
    {
        var cut = line.IndexOf(Assign, StringComparison.Ordinal);
        var name = line[..cut].Trim();
        var value = line[(cut + Assign.Length)..];
        var table = ScenarioPlayer.Globals;
        if (name.EndsWith('$'))
        {
            name = name[..^1].Trim();
            table = Locals;
        }
        if (name is ['{', .., '}'])
        {
            table.SetObjVar(name, Part(bound, value.Trim()), brackets: false);
            return;
        }
        var text = value.StartsWith('=') ? value[1..] : Calculate(value.Trim());
        table.SetVar(name, text, brackets: false);
    }

    private static EngineObject? Part(EngineObject? bound, string path) =>
        bound is SceneObject o && path != "" ? ObjectUtils.FindPartial(o.Transform, $"/{path.Trim('/')}/")?.SceneObject : bound;

    /// <summary>Calculates from left to right. Words that are no numbers stay, unless something was calculated.</summary>
    private static string Calculate(string text)
    {
        var words = text.Split(' ');
        var result = 0.0;
        var changed = false;
        var pending = "";
        for (var i = 0; i < words.Length; i++)
        {
            // The text of operators also contains the empty word, which stands between two blanks: it takes back the sign before it.
            if (Operators.Contains(words[i])) pending = words[i];
            else if (ScriptNumbers.TryParseNumber(ref words[i], out var number))
            {
                changed |= pending is "+" or "-" or "*" or "/";
                result = pending switch
                {
                    "+" => result + number,
                    "-" => result - number,
                    "*" => result * number,
                    "/" => result / number,
                    _ => number,
                };
            }
        }
        return changed ? ScriptNumbers.Write(result) : string.Join(' ', words);
    }
}
