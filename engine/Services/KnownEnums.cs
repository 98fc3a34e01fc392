using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kelvo.Engine;

/// <summary>
/// Reads enumerations by name or number. A number that belongs to no member is refused, because the code of the game expects only the
/// members.
/// </summary>
internal sealed class KnownEnums : JsonConverterFactory
{
    private readonly JsonStringEnumConverter byName = new();

    /// <summary>Flags may be combined, so an enumeration of flags accepts any number.</summary>
    public static bool IsKnown(object value) =>
        Enum.IsDefined(value.GetType(), value) || value.GetType().IsDefined(typeof(FlagsAttribute), inherit: false);

    public override bool CanConvert(Type type) => type.IsEnum;

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options)
    {
        var inner = byName.CreateConverter(type, options);
        var converter = typeof(Checked<>).MakeGenericType(type);
        return (JsonConverter)Activator.CreateInstance(converter, inner)!;
    }

    private sealed class Checked<T>(JsonConverter<T> inner) : JsonConverter<T> where T : struct, Enum
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            Known(inner.Read(ref reader, type, options));

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => inner.Write(writer, value, options);

        public override T ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            Known(inner.ReadAsPropertyName(ref reader, type, options));

        public override void WriteAsPropertyName(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            inner.WriteAsPropertyName(writer, value, options);

        private static T Known(T value) => IsKnown(value) ? value : throw new JsonException($"{value} is no {typeof(T).Name}.");
    }
}
