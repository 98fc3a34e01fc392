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

    /// <summary>
    /// Calculates from left to right; a sign holds until the next one, so "1 + 2 3" is 6. Without a calculation the words stay.
    /// </summary>
    private static string Calculate(string text)
    {
        var words = text.Split(' ');
        var result = 0.0;
        var changed = false;
        var pending = "";
        for (var i = 0; i < words.Length; i++)
        {
            // Between two blanks lies an empty word. Every text contains it, so it takes the place of the sign before it.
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
