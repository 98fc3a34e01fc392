using System.Globalization;
using System.Text.Json;

namespace Kelvo.Engine;

/// <summary>Tells where the present values come from: nowhere, an earlier state of the file, or the file as it is.</summary>
public enum ValuesOrigin { Default = 0, Cached = 1, Remote = 2 }

/// <summary>
/// The stand-in for all services of remote values: one JSON object in a file, "key": value. A change of the file reaches the running game.
/// </summary>
public static class RemoteValues
{
    private const string FileName = "remote-values.json";
    private const int FramesBetweenLooks = 120;
    private static Dictionary<string, string> values = [];

    /// <summary>The time stamp of the file at the last <see cref="Read"/>; unset before the first.</summary>
    private static DateTime written;
    private static int nextLook;

    static RemoteValues()
    {
        FrameLoop.InputRead += NextFrame;
        Statics.OnReset(() =>
        {
            values = [];
            written = default;
            nextLook = 0;
            Origin = default;
            Changed = null;
        });
    }

    /// <summary>Raised on the main thread when the game has noticed a change of the file and taken its values.</summary>
    public static event Action? Changed;

    public static ValuesOrigin Origin { get; private set; }

    public static IReadOnlyCollection<string> Keys => values.Keys;
    public static bool Has(string key) => values.ContainsKey(key);

    /// <summary>The value as text; numbers and flags as JSON writes them.</summary>
    public static string? Text(string key) => values.GetValueOrDefault(key);

    public static int Int(string key, int missing = 0) =>
        int.TryParse(Text(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : missing;
    public static float Float(string key, float missing = 0) =>
        float.TryParse(Text(key), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : missing;

    /// <summary>
    /// Takes a new or changed file. Without one nothing is known; one that cannot be read leaves the values as they were.
    /// </summary>
    public static void Read()
    {
        var path = FilePath();
        // A missing file has a time as well, in the year 1601, so a file that is deleted counts as changed.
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

    /// <summary>Looks at the file now and then, once somebody has read it.</summary>
    private static void NextFrame()
    {
        if (written == default || Time.FrameCount < nextLook) return;
        nextLook = Time.FrameCount + FramesBetweenLooks;
        var before = values;
        Read();
        if (values != before) Changed.Raise();
    }

    /// <summary>The player's own file, else the game's.</summary>
    private static string FilePath()
    {
        var own = Path.Combine(Folders.Persistent, FileName);
        return File.Exists(own) ? own : Path.Combine(Folders.Streaming, FileName);
    }
}
