using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>A list that travels as JSON text: { "List": [ … ] }.</summary>
public class SerializableList<T> : List<T>
{
    public SerializableList() { }

    public SerializableList(IEnumerable<T> items) : base(items) { }

    public string ToJson() => RecordJson.Write(new InternalList { List = this });

    /// <summary>Keeps the old content when the text holds no record.</summary>
    public void FromJson(string json)
    {
        if (RecordJson.Read<InternalList>(json) is not { } read) return;
        Clear();
        AddRange(read.List);
    }

    private sealed class InternalList
    {
        public List<T> List = [];
    }
}
