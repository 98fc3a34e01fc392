using System.Globalization;
using System.Text;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>Turns indented lines into a tree.</summary>
internal static class ScenarioText
{
    /// <summary>A line belongs to the nearest line before it that is indented less; how much less does not matter.</summary>
    public static void Parse(TextWithFields source, ScenarioEntry root)
    {
        // Every line is indented more than the root, so the root is never removed from the stack.
        Stack<(ScenarioEntry entry, int level)> open = new([(root, -1)]);
        foreach (var line in source.lines)
        {
            if (ReadLine(line, source.objects) is not (var entry, var indentation)) continue;
            while (indentation <= open.Peek().level) open.Pop();
            open.Peek().entry.Add(entry);
            open.Push((entry, indentation));
        }
    }

    /// <summary>The result is null for a line without content.</summary>
    private static (ScenarioEntry entry, int indentation)? ReadLine(string line, EngineObject?[] objects)
    {
        var text = new StringBuilder();
        var indentation = 0;
        var isBlank = true;
        EngineObject? bound = null;
        foreach (var element in TextWithFields.ParseElements(line))
        {
            if (TextWithFields.IsTag(element, TextWithFields.TAG_OBJECT))
            {
                // Even a field whose object is not listed counts as content.
                isBlank = false;
                var number = TextWithFields.GetMetaData(element);
                if (!int.TryParse(number, NumberStyles.Integer, CultureInfo.InvariantCulture, out var index)) continue;
                if (index >= 0 && index < objects.Length) bound = objects[index];
            }
            else if (TextWithFields.IsMeta(element)) continue;
            else if (isBlank && char.IsWhiteSpace(element, 0)) indentation++;
            else
            {
                isBlank = false;
                text.Append(element);
            }
        }
        if (isBlank) return null;
        return (new ScenarioEntry { val_data = text.ToString(), obj_data = bound, subentries = [] }, indentation);
    }
}
