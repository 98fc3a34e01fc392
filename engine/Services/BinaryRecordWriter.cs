using System.Text;

namespace Kelvo.Engine;

/// <summary>
/// Writes plain objects in the published remoting binary format. Each object or array is a record with a number, and other records refer to
/// it by that number. An object stands where it is first named, since other readers lose small values that follow later. Arrays follow.
/// </summary>
internal sealed class BinaryRecordWriter(Stream stream)
{
    /// <summary>The kinds of records, with the numbers that the format gives them.</summary>
    private enum Record : byte
    {
        Header = 0, SystemClassWithMembers = 4, ClassWithMembers = 5, Text = 6, Array = 7, Reference = 9, Null = 10, End = 11,
        Library = 12, Primitives = 15, Objects = 16, Texts = 17
    }

    /// <summary>The kinds of values that a member can hold. The format numbers the kinds in this order, from 0.</summary>
    private enum Kind : byte { Primitive, Text, Object, SystemClass, Class, Objects, Texts, Primitives }

    private readonly BinaryWriter output = new(stream, Encoding.UTF8);
    private readonly Dictionary<object, int> ids = new(ReferenceEqualityComparer.Instance);
    private readonly Dictionary<string, int> libraries = [];
    private readonly Queue<Array> waiting = new();
    private int lastId;

    public void Write(BinaryObject root)
    {
        Begin(Record.Header);
        output.Write(IdOf(root));
        // The format can also store a method call. Here is none, which is written as −1.
        output.Write(-1);
        // The last two numbers are the version of the format, 1.0.
        output.Write(1);
        output.Write(0);
        WriteClass(root);
        while (waiting.TryDequeue(out var next))
        {
            if (next is BinaryObject[] { Length: > 0 } same) WriteTypedArray(same);
            else WriteArray(next);
        }
        Begin(Record.End);
        output.Flush();
    }

    private void Begin(Record record) => output.Write((byte)record);

    private int IdOf(object o)
    {
        if (ids.TryGetValue(o, out var id)) return id;
        lastId++;
        ids[o] = lastId;
        return lastId;
    }

    private void WriteClass(BinaryObject o)
    {
        var library = LibraryOf(o);
        // A library must be written before the first record that refers to it, so the libraries of the members come first.
        foreach (var value in o.Members.Values)
            if (SampleOf(value) is { } inner) LibraryOf(inner);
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

    /// <summary>
    /// Returns the number of the object's library. A library that was not written yet is written now. The platform's own types have no
    /// library and get 0.
    /// </summary>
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

    /// <summary>Writes an array whose objects all have the same type, which the format names once.</summary>
    private void WriteTypedArray(BinaryObject[] array)
    {
        const byte oneDimension = 0;
        LibraryOf(array[0]);
        Begin(Record.Array);
        output.Write(IdOf(array));
        output.Write(oneDimension);
        output.Write(array.Rank);
        output.Write(array.Length);
        output.Write((byte)KindOf(array[0]));
        WriteKind(array[0]);
        foreach (var item in array) WriteValue(item);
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

    /// <summary>Returns an object, or the first of an array of objects.</summary>
    private static BinaryObject? SampleOf(object? value) => value as BinaryObject ?? (value as BinaryObject[])?.FirstOrDefault();

    private static Kind KindOf(object? value) => value switch
    {
        null => Kind.Object,
        string => Kind.Text,
        string?[] => Kind.Texts,
        BinaryObject[] { Length: > 0 } same => KindOf(same[0]),
        Array a => CodeOf(a.GetType().GetElementType()) > 0 ? Kind.Primitives : Kind.Objects,
        BinaryObject o => o.Library == "" ? Kind.SystemClass : Kind.Class,
        _ when CodeOf(value.GetType()) > 0 => Kind.Primitive,
        _ => throw new NotSupportedException($"{value.GetType().Name} cannot be stored"),
    };

    /// <summary>Writes the name or code of a member's type, for those kinds of members where the format asks for it.</summary>
    private void WriteKind(object? value)
    {
        switch (value)
        {
            case null or string or string?[]: break;
            case BinaryObject or BinaryObject[] { Length: > 0 }:
                var o = SampleOf(value)!;
                output.Write(value is Array ? $"{o.TypeName}[]" : o.TypeName);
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
            case BinaryObject o when !ids.ContainsKey(o): WriteClass(o); break;
            default:
                if (value is Array array && !ids.ContainsKey(array)) waiting.Enqueue(array);
                Begin(Record.Reference);
                output.Write(IdOf(value));
                break;
        }
    }

    /// <summary>Returns the format's number for a primitive type, or 0 for any other type.</summary>
    private static byte CodeOf(Type? type) => Type.GetTypeCode(type) switch
    {
        // An enumeration cannot be stored. Without this line, it would be taken for the number behind it.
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
