using System.Globalization;
using System.Text.Json;

namespace Kelvo.Engine;

/// <summary>Tells where the values in force come from: nowhere, an earlier reading, the file as it is.</summary>
public enum ValuesOrigin { Default = 0, Cached = 1, Remote = 2 }

/// <summary>
/// The stand-in for all services of remote values: one JSON object in a file, "key": value. A change of the file reaches the running game.
/// </summary>
public static class RemoteValues
{
    private const string FileName = "remote-values.json";
    private const int FramesBetweenLooks = 120;
    private static Dictionary<string, string> values = [];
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

    /// <summary>It comes on the main thread, when a changed file has brought other values.</summary>
    public static event Action? Changed;

    public static ValuesOrigin Origin { get; private set; }

    public static IReadOnlyCollection<string> Keys => values.Keys;
    public static bool Has(string key) => values.ContainsKey(key);

    /// <summary>Numbers and flags as their JSON text.</summary>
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
            using var document = JsonDocument.Parse(Folders.ReadText(path),
                new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip });
            Dictionary<string, string> read = [];
            foreach (var entry in document.RootElement.EnumerateObject()) read[entry.Name] = entry.Value.ToString();
            values = read;
            Origin = ValuesOrigin.Remote;
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException or InvalidOperationException)
        {
            EngineConsole.Warning($"The remote values in {path} cannot be read: {e.Message}");
            Origin = values.Count > 0 ? ValuesOrigin.Cached : ValuesOrigin.Default;
        }
    }

    /// <summary>Looks now and then, once somebody has asked for the values.</summary>
    private static void NextFrame()
    {
        if (written == default || Time.FrameCount < nextLook) return;
        nextLook = Time.FrameCount + FramesBetweenLooks;
        var before = values;
        Read();
        if (values != before) Changed.Raise();
    }

    /// <summary>The player's own, else the game's.</summary>
    private static string FilePath()
    {
        var own = Path.Combine(Folders.Persistent, FileName);
        return File.Exists(own) ? own : Path.Combine(Folders.Streaming, FileName);
    }
}
