using Kelvo.Engine;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>One line of a script; the lines indented below it are its children.</summary>
public sealed partial class ScenarioEntry
{
    public string val_data = "";

    /// <summary>The object that the line is about. A running script may replace it.</summary>
    public EngineObject? obj_data;

    /// <summary>Whether an editor shows the children.</summary>
    public bool show_subentries;

    /// <summary>The lines that are indented below this line. Null and an empty list mean the same.</summary>
    public List<ScenarioEntry>? subentries;

    public ScenarioEntry() { }
    public ScenarioEntry(string text) => val_data = text;
    public ScenarioEntry(EngineObject? bound) => obj_data = bound;

    /// <summary>A copy with all its children. An editor does not show the children of the copy at first.</summary>
    public ScenarioEntry(ScenarioEntry template)
    {
        val_data = template.val_data;
        obj_data = template.obj_data;
        subentries = template.subentries?.ConvertAll(child => new ScenarioEntry(child));
    }

    public int subentries_count => subentries?.Count ?? 0;

    public void Add(string text) => Add(new ScenarioEntry(text));
    public void Add(EngineObject? bound) => Add(new ScenarioEntry(bound));
    public void Duplicate(int i) => subentries?.Insert(i + 1, new(subentries[i]));
    public void Remove(int i) => subentries?.RemoveAt(i);

    public void MoveUp(int i)
    {
        if (i >= 1) Swap(i, i - 1);
    }

    public void MoveDown(int i)
    {
        if (i + 1 < subentries_count) Swap(i, i + 1);
    }

    internal void Add(ScenarioEntry child)
    {
        subentries ??= [];
        subentries.Add(child);
    }

    private void Swap(int i, int other)
    {
        var list = subentries!;
        (list[i], list[other]) = (list[other], list[i]);
    }
}
