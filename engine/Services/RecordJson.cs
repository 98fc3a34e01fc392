using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kelvo.Engine;

/// <summary>
/// Writes and reads plain records as JSON. Fields are stored by name and enumerations as numbers. When a value in the text is missing, null
/// or does not fit its field, the field keeps the value that it has.
/// </summary>
public static class RecordJson
{
    private static readonly JsonSerializerOptions ForPrimitives = new()
    {
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    public static string Write(object record, bool pretty = false)
    {
        using var stream = new MemoryStream();
        using (var json = new Utf8JsonWriter(stream, new() { Indented = pretty, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping }))
            Write(json, record, record.GetType());
        return Encoding.UTF8.GetString(stream.GetBuffer(), 0, (int)stream.Length);
    }

    /// <summary>Returns null for an empty text, and throws a <see cref="JsonException"/> for a text that is not valid.</summary>
    public static T? Read<T>(string? json) where T : class
    {
        if (string.IsNullOrWhiteSpace(json)) return null;
        using var document = JsonDocument.Parse(JsonText.Checked(json));
        var root = document.RootElement;
        if (root.ValueKind == JsonValueKind.Null) return null;
        if (!Fits(root, typeof(T))) throw new JsonException($"The text holds {root.ValueKind}, not {typeof(T).Name}.");
        return (T?)Read(root, typeof(T), current: null);
    }

    /// <summary>Overwrites the fields that the text names.</summary>
    public static void ReadInto(string json, object record)
    {
        using var document = JsonDocument.Parse(JsonText.Checked(json));
        ReadFields(document.RootElement, record);
    }

    private static void Write(Utf8JsonWriter json, object? value, Type type)
    {
        if (type == typeof(string)) json.WriteStringValue((string?)value ?? "");
        else if (type.IsEnum) json.WriteNumberValue(Convert.ToInt64(value));
        else if (type.IsPrimitive) JsonSerializer.Serialize(json, value, type, ForPrimitives);
        else if (RecordFields.ElementOf(type) is { } element)
        {
            json.WriteStartArray();
            foreach (var item in value as IEnumerable ?? Array.Empty<object>()) Write(json, item, element);
            json.WriteEndArray();
        }
        else if (value == null) json.WriteNullValue();
        else WriteFields(json, value);
    }

    private static void WriteFields(Utf8JsonWriter json, object record)
    {
        (record as IStoreHooks)?.BeforeStoring();
        json.WriteStartObject();
        foreach (var field in RecordFields.Of(record.GetType()))
        {
            json.WritePropertyName(field.Name);
            Write(json, field.Get(record), field.Type);
        }
        json.WriteEndObject();
    }

    private static object? Read(JsonElement json, Type type, object? current)
    {
        if (!Fits(json, type)) return current;
        if (type.IsEnum) return ReadEnum(json, type) ?? current;
        if (type == typeof(string)) return json.GetString();
        if (type == typeof(bool)) return json.GetBoolean();
        // The element may also be a text, such as "Infinity".
        if (type.IsPrimitive) return ReadNumber(json.ToString(), type) ?? current;
        if (RecordFields.ElementOf(type) is { } element) return ReadList(json, type, element);
        var record = current ?? RecordShape.Make(type);
        ReadFields(json, record);
        return record;
    }

    /// <summary>Returns null for a number that the type cannot hold.</summary>
    private static object? ReadNumber(string text, Type type) => Type.GetTypeCode(type) switch
    {
        TypeCode.Byte => Number<byte>(text),
        TypeCode.SByte => Number<sbyte>(text),
        TypeCode.Int16 => Number<short>(text),
        TypeCode.UInt16 => Number<ushort>(text),
        TypeCode.Int32 => Number<int>(text),
        TypeCode.UInt32 => Number<uint>(text),
        TypeCode.Int64 => Number<long>(text),
        TypeCode.UInt64 => Number<ulong>(text),
        TypeCode.Single => Number<float>(text),
        TypeCode.Double => Number<double>(text),
        _ => null,
    };

    private static object? Number<T>(string text) where T : struct, INumber<T> =>
        T.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : null;

    private static object? ReadEnum(JsonElement json, Type type)
    {
        if (!json.TryGetInt64(out var number)) return null;
        var value = Enum.ToObject(type, number);
        return KnownEnums.IsKnown(value) ? value : null;
    }

    private static bool Fits(JsonElement json, Type type)
    {
        var isText = type == typeof(string);
        var isFlag = type == typeof(bool);
        var isNumber = type.IsPrimitive && !isFlag;
        var isList = RecordFields.ElementOf(type) != null;
        return json.ValueKind switch
        {
            JsonValueKind.Null => false,
            JsonValueKind.Object => !type.IsPrimitive && !type.IsEnum && !isText && !isList,
            JsonValueKind.Array => isList,
            // JSON has no number for infinity or "not a number", so these values are stored as texts.
            JsonValueKind.String => isText || isNumber,
            JsonValueKind.True or JsonValueKind.False => isFlag,
            _ => isNumber || type.IsEnum,
        };
    }

    private static object ReadList(JsonElement json, Type type, Type element)
    {
        var items = Array.CreateInstance(element, json.GetArrayLength());
        foreach (var (i, item) in json.EnumerateArray().Index()) items.SetValue(Read(item, element, Blank(element)), i);
        return type.IsArray ? items : Activator.CreateInstance(type, [items])!;
    }

    /// <summary>
    /// Returns the value that an item of a list gets when the text has null in its place: null for a text or list, 0 or false for a simple
    /// value, and a new record otherwise.
    /// </summary>
    private static object? Blank(Type type) =>
        type == typeof(string) || RecordFields.ElementOf(type) != null ? null : RecordShape.Make(type);

    private static void ReadFields(JsonElement json, object record)
    {
        if (json.ValueKind != JsonValueKind.Object) throw new JsonException($"A record begins with {{, not with {json.ValueKind}.");
        foreach (var field in RecordFields.Of(record.GetType()))
            if (json.TryGetProperty(field.Name, out var member))
                field.Set(record, Read(member, field.Type, field.Get(record)));
        (record as IStoreHooks)?.AfterLoading();
    }
}
