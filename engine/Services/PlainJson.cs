/*
 * Turns records into JSON text and back through reflection. Kind sorts a type into a shape, and
 * FieldsOf uses that to choose and cache the stored fields, so writing and reading agree on them.
 * Writing walks these fields and recurses through lists and nested records. Reading parses the
 * whole text first, then Fill sets the fields and keeps the present value where a number, flag,
 * list or record does not fit. IStoreHooks runs before a record's fields are written and after
 * they are filled.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Text;
using System.Text.Json;

namespace Kelvo.Engine;

/// <summary>
/// Plain records as JSON: public fields and marked private ones in declaration order, base class first;
/// enumerations as numbers, unset texts as "", no maps, no properties.
/// </summary>
public static class PlainJson
{
    /// <summary>
    /// Lists count as levels too, so a record in a list field lies two levels below its owner. The
    /// limit holds only for writing.
    /// </summary>
    private const int Deepest = 32;
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> Known = new();
    private static readonly JsonDocumentOptions Lenient = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    public static string Write(object record, bool pretty = false)
    {
        using var buffer = new MemoryStream();
        // The inner block disposes the writer before the buffer is read, because the last bytes
        // reach the stream only when the writer is flushed.
        using (var writer = new Utf8JsonWriter(buffer, new() { Indented = pretty, IndentSize = 4, Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping }))
            Write(writer, record, record.GetType(), 0);
        return Encoding.UTF8.GetString(buffer.ToArray());
    }

    /// <exception cref="JsonException">The text is no JSON, or no record.</exception>
    public static T Read<T>(string json) => (T)Read(json, typeof(T));

    /// <inheritdoc cref="Read{T}"/>
    public static object Read(string json, Type type)
    {
        using var document = JsonDocument.Parse(json, Lenient);
        // Nothing is present at the top level, so an element that does not fit gives null and ends
        // in the exception.
        return Read(document.RootElement, type, null) ?? throw new JsonException($"The text holds no {type.Name}");
    }

    /// <summary>Unknown members are ignored, missing ones leave the field as it is.</summary>
    public static void ReadInto(string json, object record)
    {
        using var document = JsonDocument.Parse(json, Lenient);
        if (document.RootElement.ValueKind != JsonValueKind.Object) throw new JsonException($"The text holds no {record.GetType().Name}");
        Fill(record, document.RootElement);
    }

    private static FieldInfo[] FieldsOf(Type type) => Known.GetOrAdd(type, static t =>
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        List<FieldInfo> fields = [];
        // GetFields does not return a base class's private fields, so each class is asked in turn.
        // Inserting at the front puts base fields first, and the token sort restores declaration
        // order, which reflection does not promise.
        for (var at = t; at != null && at != typeof(object) && at != typeof(EngineObject) && at != typeof(ValueType); at = at.BaseType)
            fields.InsertRange(0, at.GetFields(own).OrderBy(f => f.MetadataToken).Where(f => IsStored(f) && Kind(f.FieldType) != Shape.None));
        return [.. fields];
    });

    private static bool IsStored(FieldInfo f) => !f.IsInitOnly && !f.IsDefined(typeof(NonSerializedAttribute), false)
        && f.GetCustomAttribute<NotCopiedAttribute>() == null
        && (f.IsPublic || f.GetCustomAttribute<AuthoredAttribute>() != null);

    private enum Shape { None, Text, Number, Flag, List, Record }

    /// <summary>
    /// The order of the tests matters: strings and primitives live in the System namespace, which
    /// the last line rejects. A list of lists has no shape, so a List&lt;List&lt;int&gt;&gt; field
    /// is left out, while int[] is stored.
    /// </summary>
    private static Shape Kind(Type type)
    {
        if (type == typeof(string)) return Shape.Text;
        if (type == typeof(bool)) return Shape.Flag;
        if (type.IsEnum || type.IsPrimitive && type != typeof(nint) && type != typeof(nuint)) return Shape.Number;
        if (Nullable.GetUnderlyingType(type) != null || type.IsInterface || type.IsAbstract || type == typeof(object) || type == typeof(decimal)) return Shape.None;
        if (typeof(IDictionary).IsAssignableFrom(type) || typeof(Delegate).IsAssignableFrom(type) || typeof(EngineObject).IsAssignableFrom(type)) return Shape.None;
        if (ItemType(type) is { } item) return Kind(item) is Shape.None or Shape.List ? Shape.None : Shape.List;
        return type.Namespace?.StartsWith("System") == true || type.IsPointer ? Shape.None : Shape.Record;
    }

    private static Type? ItemType(Type type) =>
        type.IsArray && type.GetArrayRank() == 1 ? type.GetElementType()
        : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0]
        : null;

    /// <summary>
    /// The declared type picks the shape, but a record's fields come from its runtime type, so a
    /// derived object also writes its own fields.
    /// </summary>
    private static void Write(Utf8JsonWriter writer, object? value, Type type, int depth)
    {
        switch (Kind(type))
        {
            case Shape.Text: writer.WriteStringValue((string?)value ?? ""); break;
            case Shape.Flag: writer.WriteBooleanValue((bool)value!); break;
            case Shape.Number: writer.WriteRawValue(Number(value!)); break;
            case Shape.List:
                writer.WriteStartArray();
                foreach (var item in (IEnumerable?)value ?? Array.Empty<object>()) Write(writer, item, ItemType(type)!, depth + 1);
                writer.WriteEndArray();
                break;
            default:
                // An unset record is written as a new one with its defaults, or as {} when none
                // can be made. A class with an unset field of its own type therefore nests until
                // the depth limit.
                writer.WriteStartObject();
                // A record that refers to itself ends at a depth no real one reaches.
                if ((value ?? New(type)) is { } record && depth < Deepest)
                {
                    (record as IStoreHooks)?.BeforeStoring();
                    foreach (var field in FieldsOf(record.GetType()))
                    {
                        writer.WritePropertyName(field.Name);
                        Write(writer, field.GetValue(record), field.FieldType, depth + 1);
                    }
                }
                writer.WriteEndObject();
                break;
        }
    }

    /// <summary>
    /// The result goes into the JSON unquoted, so it must be a valid number in the invariant
    /// culture. Enumerations and characters come before IFormattable, which they also implement and
    /// which would give a name or a letter: 'A' must become 65.
    /// </summary>
    private static string Number(object value) => value switch
    {
        // JSON has no words for these; the nearest number reads back without an error.
        float f when !float.IsFinite(f) => float.IsNaN(f) ? "0" : f > 0 ? "3.4028235E+38" : "-3.4028235E+38",
        double d when !double.IsFinite(d) => double.IsNaN(d) ? "0" : d > 0 ? "1.7976931348623157E+308" : "-1.7976931348623157E+308",
        Enum e => Convert.ChangeType(e, Enum.GetUnderlyingType(e.GetType()), CultureInfo.InvariantCulture).ToString()!,
        char c => ((int)c).ToString(CultureInfo.InvariantCulture),
        IFormattable f => f.ToString(null, CultureInfo.InvariantCulture),
        _ => "0",
    };

    private static object? Read(JsonElement json, Type type, object? present)
    {
        switch (Kind(type))
        {
            // Other kinds of values are kept as their JSON text, so the number 12 becomes "12".
            case Shape.Text: return json.ValueKind == JsonValueKind.String ? json.GetString() : json.ValueKind == JsonValueKind.Null ? "" : json.GetRawText();
            case Shape.Flag: return json.ValueKind is JsonValueKind.True or JsonValueKind.False ? json.GetBoolean() : present;
            case Shape.Number: return ReadNumber(json, type) ?? present;
            case Shape.List: return json.ValueKind == JsonValueKind.Array ? ReadList(json, type) : present;
            case Shape.Record when json.ValueKind == JsonValueKind.Object:
                // A present object is filled in place, so members missing from the text keep their
                // values and other references to it stay valid.
                var record = present ?? New(type);
                if (record != null) Fill(record, json);
                return record;
            default: return present;
        }
    }

    private static void Fill(object record, JsonElement json)
    {
        // A struct is filled as a boxed copy, so the result must be set back into its field.
        // Nested records finish first, so AfterLoading sees a complete record.
        foreach (var field in FieldsOf(record.GetType()))
            if (json.TryGetProperty(field.Name, out var member))
                field.SetValue(record, Read(member, field.FieldType, field.GetValue(record)));
        (record as IStoreHooks)?.AfterLoading();
    }

    private static object ReadList(JsonElement json, Type type)
    {
        var item = ItemType(type)!;
        var list = (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(item))!;
        // The list is built anew, not merged with the present one. A value type needs a default
        // here, because adding null would throw: [1, "x", 3] read as int[] gives 1, 0, 3.
        foreach (var element in json.EnumerateArray()) list.Add(Read(element, item, item.IsValueType ? Activator.CreateInstance(item) : null));
        if (!type.IsArray) return list;
        var array = Array.CreateInstance(item, list.Count);
        list.CopyTo(array, 0);
        return array;
    }

    private static object? ReadNumber(JsonElement json, Type type)
    {
        if (json.ValueKind != JsonValueKind.Number) return null;
        var target = type.IsEnum ? Enum.GetUnderlyingType(type) : type;
        try
        {
            // Whole numbers are tried first, because a double loses digits above 2^53.
            object value = json.TryGetInt64(out var whole) ? whole : json.TryGetUInt64(out var large) ? large : json.GetDouble();
            // Convert would round, so the fraction is cut first: 2.9 read as an int gives 2, not
            // 3.
            if (value is double d && target != typeof(float) && target != typeof(double)) value = Math.Truncate(d);
            value = target == typeof(char) ? (char)Convert.ToInt32(value, CultureInfo.InvariantCulture) : Convert.ChangeType(value, target, CultureInfo.InvariantCulture);
            // A number outside the target's range, such as 300 for a byte, overflows and returns
            // null, so the caller keeps the present value.
            return type.IsEnum ? Enum.ToObject(type, value) : value;
        }
        catch (OverflowException) { return null; }
    }

    /// <summary>
    /// Private constructors count too. A class without a parameterless constructor gives null, so
    /// reading leaves such an unset field null.
    /// </summary>
    private static object? New(Type type) =>
        type.IsValueType || type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) != null
            ? Activator.CreateInstance(type, nonPublic: true)
            : null;
}
