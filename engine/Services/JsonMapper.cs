using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kelvo.Engine;

/// <summary>
/// Writes and reads typed records as JSON, with properties, maps, enumerations by name and ISO dates. The text never decides which types
/// are created.
/// </summary>
public static class JsonMapper
{
    private static readonly JsonSerializerOptions Compact = Options(pretty: false), Pretty = Options(pretty: true);

    public static string Write<T>(T value, bool pretty = false) =>
        JsonSerializer.Serialize(value, value?.GetType() ?? typeof(T), pretty ? Pretty : Compact);

    /// <summary>Returns null when the text is <c>null</c>.</summary>
    /// <exception cref="JsonException">The text does not fit the type.</exception>
    public static T? Read<T>(string json) => JsonSerializer.Deserialize<T>(JsonText.Checked(json), Compact);

    public static object? Read(string json, Type type) => JsonSerializer.Deserialize(JsonText.Checked(json), type, Compact);

    private static JsonSerializerOptions Options(bool pretty) => new()
    {
        WriteIndented = pretty,
        IncludeFields = true,
        PropertyNameCaseInsensitive = true,
        RespectNullableAnnotations = true,
        AllowTrailingCommas = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        NumberHandling = JsonNumberHandling.AllowReadingFromString,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new KnownEnums() },
    };
}
