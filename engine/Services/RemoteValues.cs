using System.Globalization;
using System.Text.Json;

namespace Kelvo.Engine;

/// <summary>The stand-in for all services of remote values: one JSON object in a file, "key": value. A change of the file reaches the running game.</summary>
public static class RemoteValues
{
    private const int FramesBetweenLooks = 120;
    private static Dictionary<string, string> values = [];
    private static DateTime written;
    private static int nextLook;

    static RemoteValues() => Statics.OnReset(() => (values, written, nextLook, File, Changed) = ([], default, 0, null, null));

    /// <summary>None takes "remote-values.json" of the persistent folder, else of the streaming assets.</summary>
    public static string? File { get; set; }

    /// <summary>On the main thread, after the file was read anew.</summary>
    public static event Action? Changed;

    public static IReadOnlyCollection<string> Keys => values.Keys;
    public static bool Has(string key) => values.ContainsKey(key);

    /// <summary>Numbers and flags as their JSON text.</summary>
    public static string? Text(string key) => values.GetValueOrDefault(key);

    public static int Int(string key, int missing = 0) => int.TryParse(Text(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : missing;
    public static float Float(string key, float missing = 0) => float.TryParse(Text(key), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : missing;

    /// <summary>False when there is no readable file; then nothing is known.</summary>
    public static bool Read()
    {
        var path = Path;
        written = System.IO.File.GetLastWriteTimeUtc(path);
        if (!System.IO.File.Exists(path))
        {
            values = [];
            return false;
        }
        try
        {
            using var document = JsonDocument.Parse(System.IO.File.ReadAllText(path), new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip });
            values = document.RootElement.EnumerateObject().GroupBy(p => p.Name).ToDictionary(g => g.Key, g => g.Last().Value.ToString());
            return true;
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException or InvalidOperationException)
        {
            EngineConsole.Warning($"The remote values in {path} cannot be read: {e.Message}");
            return false;
        }
    }

    /// <summary>Looks now and then whether the file has changed.</summary>
    internal static void NextFrame()
    {
        if (written == default || Time.FrameCount < nextLook) return;
        nextLook = Time.FrameCount + FramesBetweenLooks;
        if (System.IO.File.GetLastWriteTimeUtc(Path) == written) return;
        Read();
        Changed.Raise();
    }

    private static string Path
    {
        get
        {
            if (File != null) return File;
            var own = System.IO.Path.Combine(Folders.Persistent, "remote-values.json");
            return System.IO.File.Exists(own) ? own : System.IO.Path.Combine(Folders.Streaming, "remote-values.json");
        }
    }
}
