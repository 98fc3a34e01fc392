using System.Formats.Nrbf;
using System.Runtime.Serialization;
using System.Text;

namespace Kelvo.Engine;

/// <summary>
/// An object of an old binary file as plain data. Each member is a number, a flag, a text, an array or another such object.
/// </summary>
public sealed class BinaryObject(string typeName, string library = "")
{
    public string TypeName => typeName;

    /// <summary>The assembly of the type, as the file names it. For the platform's own types it is empty.</summary>
    public string Library => library;
    public OrderedDictionary<string, object?> Members { get; } = [];

    public object? this[string member] { get => Members.GetValueOrDefault(member); set => Members[member] = value; }

    /// <summary>Returns the member, or the default value when the member is missing or has another type.</summary>
    public T? Get<T>(string member) => this[member] is T value ? value : default;
}

/// <summary>
/// Reads and writes old files of serialised objects. For safety, reading never creates an object of a type that a file names.
/// </summary>
public static class BinaryRecords
{
    private const int MostDepth = 64, MostItems = 1_000_000;

    /// <summary>When the file cannot be read, this logs a warning and returns null.</summary>
    public static object? Read(string file)
    {
        try
        {
            using var stream = new MemoryStream(Folders.ReadBytes(file));
            return new Conversion().Plain(NrbfDecoder.Decode(stream));
        }
        catch (Exception e) when (e is IOException or SerializationException or InvalidDataException or NotSupportedException
            or DecoderFallbackException or OverflowException or UnauthorizedAccessException)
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

    /// <summary>Turns the records of one file into plain data. A record that others refer to several times becomes one object.</summary>
    private sealed class Conversion
    {
        private readonly Dictionary<SerializationRecordId, object> known = [];
        private long items;

        public object? Plain(SerializationRecord? record, int depth = 0)
        {
            if (depth > MostDepth) throw new InvalidDataException("the objects are nested too deeply");
            if (record is PrimitiveTypeRecord primitive) return primitive.Value;
            if (record == null) return null;
            if (known.TryGetValue(record.Id, out var seen)) return seen;
            return record switch
            {
                ClassRecord c => PlainClass(c, depth),
                ArrayRecord { Rank: 1 } array => PlainArray(array, depth),
                _ => throw new NotSupportedException($"{record.RecordType} is not read"),
            };
        }

        private BinaryObject PlainClass(ClassRecord record, int depth)
        {
            var library = record.TypeName.AssemblyName?.Name ?? "";
            if (library is "mscorlib" or "System.Private.CoreLib") library = "";
            var plain = new BinaryObject(record.TypeName.FullName, library);
            // A member may refer back to this object, so the object becomes known before its members are read.
            known[record.Id] = plain;
            foreach (var member in record.MemberNames)
            {
                var value = record.GetRawValue(member);
                plain[member] = value is SerializationRecord inner ? Plain(inner, depth + 1) : value;
            }
            return plain;
        }

        private Array PlainArray(ArrayRecord record, int depth)
        {
            // In the file, a few bytes can stand for a very long array of nulls. So even a small file could fill the memory.
            items += record.Lengths[0];
            if (items > MostItems) throw new InvalidDataException("the arrays are too long");
            if (record is not SZArrayRecord<SerializationRecord> objects)
            {
                var values = Values(record);
                known[record.Id] = values;
                return values;
            }
            var plain = new object?[objects.Length];
            // An item may also refer back to this array.
            known[record.Id] = plain;
            var records = objects.GetArray();
            for (var i = 0; i < plain.Length; i++) plain[i] = Plain(records[i], depth + 1);
            return plain;
        }
    }
}
