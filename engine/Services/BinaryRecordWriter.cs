using System.Text;

namespace Kelvo.Engine;

/// <summary>
/// Writes plain objects in the published remoting binary format. Each object and array is a record of its own, named by number.
/// </summary>
internal sealed class BinaryRecordWriter(Stream stream)
{
    /// <summary>What follows in the file, by the format's numbers.</summary>
    private enum Record : byte
    {
        Header = 0, SystemClassWithMembers = 4, ClassWithMembers = 5, Text = 6, Reference = 9, Null = 10, End = 11, Library = 12,
        Primitives = 15, Objects = 16, Texts = 17
    }

    /// <summary>What a member holds. The format numbers them in this order, from 0.</summary>
    private enum Kind : byte { Primitive, Text, Object, SystemClass, Class, Objects, Texts, Primitives }

    private readonly BinaryWriter output = new(stream, Encoding.UTF8);
    private readonly Dictionary<object, int> ids = new(ReferenceEqualityComparer.Instance);
    private readonly Dictionary<string, int> libraries = [];
    private readonly Queue<object> waiting = new();
    private int lastId;

    public void Write(BinaryObject root)
    {
        Begin(Record.Header);
        output.Write(IdOf(root));
        // There is no call beside the objects, and this is version 1.0 of the format.
        output.Write(-1);
        output.Write(1);
        output.Write(0);
        while (waiting.TryDequeue(out var next))
        {
            if (next is BinaryObject o) WriteClass(o);
            else WriteArray((Array)next);
        }
        Begin(Record.End);
        output.Flush();
    }

    private void Begin(Record record) => output.Write((byte)record);

    private int IdOf(object o)
    {
        if (ids.TryGetValue(o, out var id)) return id;
        waiting.Enqueue(o);
        lastId++;
        ids[o] = lastId;
        return lastId;
    }

    private void WriteClass(BinaryObject o)
    {
        var library = LibraryOf(o);
        // Libraries stand before the first record that names them, so those of the members are written now.
        foreach (var inner in o.Members.Values.OfType<BinaryObject>()) LibraryOf(inner);
        Begin(library > 0 ? Record.ClassWithMembers : Record.SystemClassWithMembers);
        output.Write(IdOf(o));
        output.Write(o.TypeName);
        output.Write(o.Members.Count);
        foreach (var name in o.Members.Keys) output.Write(name);
        foreach (var value in o.Members.Values) output.Write((byte)KindOf(value));
        foreach (var value in o.Members.Values) WriteKind(value);
        if (library > 0) output.Write(library);
        foreach (var value in o.Members.Values) WriteValue(value);
    }

    /// <summary>The number of the object's library, which is written when it is new; 0 for the platform's own types.</summary>
    private int LibraryOf(BinaryObject o)
    {
        if (o.Library == "") return 0;
        if (libraries.TryGetValue(o.Library, out var id)) return id;
        Begin(Record.Library);
        lastId++;
        libraries[o.Library] = lastId;
        output.Write(lastId);
        output.Write(o.Library);
        return lastId;
    }

    private void WriteArray(Array array)
    {
        var record = KindOf(array) switch
        {
            Kind.Primitives => Record.Primitives,
            Kind.Texts => Record.Texts,
            _ => Record.Objects,
        };
        Begin(record);
        output.Write(IdOf(array));
        output.Write(array.Length);
        if (record == Record.Primitives) output.Write(CodeOf(array.GetType().GetElementType()!));
        foreach (var item in array)
        {
            if (record == Record.Objects && CodeOf(item?.GetType()) > 0)
                throw new NotSupportedException("an array holds either numbers or objects");
            WriteValue(item);
        }
    }

    private static Kind KindOf(object? value) => value switch
    {
        null => Kind.Object,
        string => Kind.Text,
        string?[] => Kind.Texts,
        Array a => CodeOf(a.GetType().GetElementType()) > 0 ? Kind.Primitives : Kind.Objects,
        BinaryObject o => o.Library == "" ? Kind.SystemClass : Kind.Class,
        _ when CodeOf(value.GetType()) > 0 => Kind.Primitive,
        _ => throw new NotSupportedException($"{value.GetType().Name} cannot be stored"),
    };

    /// <summary>Writes what the format wants to know of a member's type beyond its kind.</summary>
    private void WriteKind(object? value)
    {
        switch (value)
        {
            case null or string or string?[]: break;
            case BinaryObject o:
                output.Write(o.TypeName);
                if (o.Library != "") output.Write(libraries[o.Library]);
                break;
            case Array array:
                var code = CodeOf(array.GetType().GetElementType());
                if (code > 0) output.Write(code);
                break;
            default: output.Write(CodeOf(value.GetType())); break;
        }
    }

    private void WriteValue(object? value)
    {
        switch (value)
        {
            case null: Begin(Record.Null); break;
            case string text:
                Begin(Record.Text);
                lastId++;
                output.Write(lastId);
                output.Write(text);
                break;
            case bool v: output.Write(v); break;
            case byte v: output.Write(v); break;
            case double v: output.Write(v); break;
            case int v: output.Write(v); break;
            case long v: output.Write(v); break;
            case float v: output.Write(v); break;
            default:
                Begin(Record.Reference);
                output.Write(IdOf(value));
                break;
        }
    }

    /// <summary>The format's number of a primitive type; 0 for others.</summary>
    private static byte CodeOf(Type? type) => Type.GetTypeCode(type) switch
    {
        // An enumeration would pass for the number that it is made of.
        _ when type is { IsEnum: true } => 0,
        TypeCode.Boolean => 1,
        TypeCode.Byte => 2,
        TypeCode.Double => 6,
        TypeCode.Int32 => 8,
        TypeCode.Int64 => 9,
        TypeCode.Single => 11,
        _ => 0,
    };
}
