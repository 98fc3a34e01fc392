using System.Formats.Nrbf;
using System.Text;

namespace Kelvo.Engine;

/// <summary>An object of an old binary file as plain data: numbers, flags, texts, arrays and further objects by member name.</summary>
public sealed class BinaryObject(string typeName, string library = "")
{
    public string TypeName => typeName;

    /// <summary>The assembly that the file names; empty for the platform's own types.</summary>
    public string Library => library;
    public OrderedDictionary<string, object?> Members { get; } = [];

    public object? this[string member] { get => Members.GetValueOrDefault(member); set => Members[member] = value; }

    /// <summary>The member in its type, else null.</summary>
    public T? Get<T>(string member) => this[member] is T value ? value : default;
}

/// <summary>Reads and writes old files of serialised objects without ever creating a type that they name.</summary>
public static class BinaryRecords
{
    private const int MostDepth = 64;

    /// <summary>Null, with a warning that names the file, when it is no such file.</summary>
    public static object? Read(string file)
    {
        try
        {
            using var stream = File.OpenRead(file);
            return Plain(NrbfDecoder.Decode(stream), [], 0);
        }
        catch (Exception e) when (e is IOException or System.Runtime.Serialization.SerializationException or InvalidDataException
            or NotSupportedException or DecoderFallbackException or OverflowException)
        {
            EngineConsole.Warning($"{file} holds no readable records: {e.Message}");
            return null;
        }
    }

    public static void Write(string file, BinaryObject root)
    {
        using var memory = new MemoryStream();
        new BinaryRecordWriter(memory).Write(root);
        Folders.Replace(file, memory.ToArray());
    }

    private static object? Plain(SerializationRecord? record, Dictionary<SerializationRecordId, object> known, int depth)
    {
        if (depth > MostDepth) throw new InvalidDataException("the objects are nested too deeply");
        if (record is PrimitiveTypeRecord primitive) return primitive.Value;
        if (record == null) return null;
        if (known.TryGetValue(record.Id, out var seen)) return seen;
        switch (record)
        {
            case ClassRecord c:
                var plain = new BinaryObject(c.TypeName.FullName,
                    c.TypeName.AssemblyName?.Name is { } name and not ("mscorlib" or "System.Private.CoreLib") ? name : "");
                known[record.Id] = plain;
                foreach (var member in c.MemberNames)
                    plain[member] = c.GetRawValue(member) is SerializationRecord inner
                        ? Plain(inner, known, depth + 1)
                        : c.GetRawValue(member);
                return plain;
            case SZArrayRecord<SerializationRecord> objects:
                var items = new object?[objects.Length];
                known[record.Id] = items;
                var records = objects.GetArray();
                for (var i = 0; i < items.Length; i++) items[i] = Plain(records[i], known, depth + 1);
                return items;
            case ArrayRecord { Rank: 1 } array: return known[record.Id] = Values(array);
            default: throw new NotSupportedException($"{record.RecordType} is not read");
        }
    }

    private static Array Values(ArrayRecord array) => array switch
    {
        SZArrayRecord<string> a => a.GetArray(),
        SZArrayRecord<int> a => a.GetArray(),
        SZArrayRecord<float> a => a.GetArray(),
        SZArrayRecord<bool> a => a.GetArray(),
        SZArrayRecord<long> a => a.GetArray(),
        SZArrayRecord<double> a => a.GetArray(),
        SZArrayRecord<byte> a => a.GetArray(),
        _ => throw new NotSupportedException($"an array of {array.TypeName.FullName} is not read"),
    };
}
