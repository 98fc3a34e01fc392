using System.Globalization;
using System.Text.Json;

namespace Kelvo.Engine;

/// <summary>
/// Default means that there are no values. Remote means that the values come from the file. Cached means that the file has changed since
/// and cannot be read, so the earlier values are still used.
/// </summary>
public enum ValuesOrigin { Default = 0, Cached = 1, Remote = 2 }

/// <summary>
/// Stands in for services that send values to the game. The values come from a file with one JSON object. When the file changes, the
/// running game takes the new values.
/// </summary>
public static class RemoteValues
{
    private const string FileName = "remote-values.json";
    private const int FramesBetweenLooks = 120;
    private static Dictionary<string, string> values = [];

    /// <summary>
    /// The time stamp that the file had when <see cref="Read"/> was last called. Before the first call it is the default.
    /// </summary>
    private static DateTime written;
    private static int nextLook;

    static RemoteValues()
    {
        FrameLoop.BeforeGameFrame += NextFrame;
        Statics.OnReset(() =>
        {
            values = [];
            written = default;
            nextLook = 0;
            Origin = default;
            Changed = null;
        });
    }

    /// <summary>Raised on the main thread after the game has taken new values from a changed file.</summary>
    public static event Action? Changed;

    public static ValuesOrigin Origin { get; private set; }

    public static IReadOnlyCollection<string> Keys => values.Keys;
    public static bool Has(string key) => values.ContainsKey(key);

    /// <summary>Returns a value as text, or null when there is no such value.</summary>
    public static string? Text(string key) => values.GetValueOrDefault(key);

    public static int Int(string key, int missing = 0) =>
        int.TryParse(Text(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : missing;
    public static float Float(string key, float missing = 0) =>
        float.TryParse(Text(key), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : missing;

    /// <summary>
    /// Reads the file if it has changed. When the file is missing, there are no values. When the file cannot be read, the earlier values
    /// stay.
    /// </summary>
    public static void Read()
    {
        var path = FilePath();
        // For a missing file, the time stamp is in the year 1601. So deleting the file also counts as a change.
        var stamp = File.GetLastWriteTimeUtc(path);
        if (stamp == written) return;
        written = stamp;
        if (!File.Exists(path))
        {
            values = [];
            Origin = ValuesOrigin.Default;
            return;
        }
        try
        {
            values = Parse(Folders.ReadText(path));
            Origin = ValuesOrigin.Remote;
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException or InvalidOperationException)
        {
            EngineConsole.Warning($"The remote values in {path} cannot be read: {e.Message}");
            Origin = values.Count > 0 ? ValuesOrigin.Cached : ValuesOrigin.Default;
        }
    }

    private static Dictionary<string, string> Parse(string json)
    {
        JsonDocumentOptions lenient = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };
        using var document = JsonDocument.Parse(JsonText.Checked(json), lenient);
        Dictionary<string, string> found = [];
        foreach (var entry in document.RootElement.EnumerateObject()) found[entry.Name] = entry.Value.ToString();
        return found;
    }

    /// <summary>Reads the file again from time to time. This begins after the first call of <see cref="Read"/>.</summary>
    private static void NextFrame()
    {
        if (written == default || Time.FrameCount < nextLook) return;
        nextLook = Time.FrameCount + FramesBetweenLooks;
        var before = values;
        Read();
        // Whenever Read takes new values, it makes a new dictionary.
        if (values != before) Changed.Raise();
    }

    /// <summary>Returns the file in the player's folder, or the file that comes with the game when the player has none.</summary>
    private static string FilePath()
    {
        var own = Path.Combine(Folders.Persistent, FileName);
        return File.Exists(own) ? own : Path.Combine(Folders.Streaming, FileName);
    }
}
