using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kelvo.Engine;

/// <summary>
/// Stores texts, ints and floats by key from one run to the next. Reading a text as an int, for example, gives the default.
/// </summary>
public static class Settings
{
    private static readonly JsonSerializerOptions Format = new()
    {
        WriteIndented = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    private static Dictionary<string, object>? values;
    private static AutoSave? saver;

    static Settings() => Statics.OnReset(() =>
    {
        values = null;
        saver = null;
    });

    public static IReadOnlyCollection<string> Keys => [.. Values.Keys];
    private static string FilePath => Path.Combine(Folders.Persistent, "settings.json");
    private static Dictionary<string, object> Values => values ??= Read();
    private static AutoSave Saver => saver ??= new(Snapshot, e => EngineConsole.Error($"The settings could not be saved: {e.Message}"));

    public static string GetText(string key, string missing = "") => Values.GetValueOrDefault(key) as string ?? missing;
    public static int GetInt(string key, int missing = 0) => Values.GetValueOrDefault(key) as int? ?? missing;
    public static float GetFloat(string key, float missing = 0) => Values.GetValueOrDefault(key) as float? ?? missing;

    /// <summary>Returns the text, int or float of the key, and null when nothing is stored.</summary>
    public static object? Find(string key) => Values.GetValueOrDefault(key);

    public static void SetText(string key, string? value) => Set(key, value ?? "");
    public static void SetInt(string key, int value) => Set(key, value);
    public static void SetFloat(string key, float value) => Set(key, value);

    public static bool HasKey(string key) => Values.ContainsKey(key);

    public static void DeleteKey(string key)
    {
        if (Values.Remove(key)) Saver.Changed();
    }

    public static void DeleteAll()
    {
        Values.Clear();
        Saver.Changed();
    }

    /// <summary>
    /// Returns when all changes are on the disk. Few callers need it, because every change is saved within a second anyway.
    /// </summary>
    public static void Save() => Saver.Now();

    private static void Set(string key, object value)
    {
        if (value.Equals(Values.GetValueOrDefault(key))) return;
        Values[key] = value;
        Saver.Changed();
    }

    /// <summary>Copies the values now, and returns the work of writing the copy, which another thread does.</summary>
    private static Action Snapshot()
    {
        var file = FilePath;
        var all = Values.ToArray();
        return () =>
        {
            var stored = new Stored(Of<string>(all), Of<int>(all), Of<float>(all));
            Folders.Replace(file, JsonSerializer.Serialize(stored, Format));
        };
    }

    private static SortedDictionary<string, T> Of<T>(KeyValuePair<string, object>[] all) =>
        new(all.Where(v => v.Value is T).ToDictionary(v => v.Key, v => (T)v.Value), StringComparer.Ordinal);

    private static Dictionary<string, object> Read()
    {
        Dictionary<string, object> all = [];
        if (!File.Exists(FilePath)) return all;
        try
        {
            using var stored = JsonDocument.Parse(JsonText.Checked(Folders.ReadText(FilePath)));
            if (stored.RootElement.ValueKind != JsonValueKind.Object) throw new JsonException("These are no settings.");
            Take<string>(nameof(Stored.Texts));
            Take<int>(nameof(Stored.Ints));
            Take<float>(nameof(Stored.Floats));

            void Take<T>(string kind) where T : notnull
            {
                if (!stored.RootElement.TryGetProperty(kind, out var group) || group.ValueKind != JsonValueKind.Object) return;
                foreach (var value in group.EnumerateObject())
                    if (ValueOf<T>(value) is { } known) all[value.Name] = known;
            }
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            EngineConsole.Error($"{FilePath}: the stored settings cannot be read and start anew: {e.Message}");
            Folders.SetAside(FilePath);
        }
        return all;
    }

    /// <summary>Returns null for a value that cannot be read, so that the other values can still be used.</summary>
    private static object? ValueOf<T>(JsonProperty value)
    {
        try { return value.Value.Deserialize<T>(Format); }
        catch (JsonException)
        {
            EngineConsole.Warning($"{FilePath}: the value of \"{value.Name}\" cannot be read and is left out");
            return null;
        }
    }

    private sealed record Stored(SortedDictionary<string, string> Texts, SortedDictionary<string, int> Ints,
        SortedDictionary<string, float> Floats);
}
