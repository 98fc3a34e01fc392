using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>The script as a table for spreadsheets: type, path and name of the bound object, then the indented line.</summary>
public sealed partial class ScenarioEntry
{
    /// <summary>With ignore_level_0 only the children are written, without the entry itself.</summary>
    public string ToText(bool ignore_level_0)
    {
        List<string> lines = [];
        ToText(lines, "", ignore_level_0);
        return string.Join(Environment.NewLine, lines);
    }

    public void ToText(List<string> lines, string indentation, bool ignore_level_0)
    {
        if (!ignore_level_0)
        {
            lines.Add($"{ObjDataToText()}\t{indentation}{TableProcssorEscape(val_data)}");
            indentation += '\t';
        }
        foreach (var child in subentries ?? []) child.ToText(lines, indentation, ignore_level_0: false);
    }

    /// <summary>
    /// Puts a text with quotes or line breaks in quotes, so that spreadsheets read it as one cell. Old tables expect that a text with a tab
    /// gets no quotes, so spreadsheets split it into two cells.
    /// </summary>
    public static string TableProcssorEscape(string text) =>
        text.AsSpan().ContainsAny("\"\r\n") ? $"\"{text.Replace("\"", "\"\"")}\"" : text;

    private string ObjDataToText()
    {
        string[] columns = obj_data switch
        {
            SceneObject { Alive: true } o => [$"{nameof(SceneObject)}#{o.Id}", FolderOf(ObjectUtils.HierarchyPath(o.Transform)!), o.Name],
            { Alive: true } other => [other.GetType().Name, "", other.Name],
            _ => ["", "", ""],
        };
        return string.Join('\t', columns.Select(TableProcssorEscape));
    }

    private static string FolderOf(string path) => path[..(path.LastIndexOf('/') + 1)];
}
