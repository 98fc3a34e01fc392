using System.Globalization;

namespace Kelvo.Engine;

public sealed record LoggedEvent(string Service, string Name, IReadOnlyDictionary<string, object?> Parameters)
{
    public override string ToString()
    {
        var parameters = Parameters.Select(p => $"{p.Key}: {Convert.ToString(p.Value, CultureInfo.InvariantCulture)}");
        return $"{Service}: {Name} {{ {string.Join(", ", parameters)} }}";
    }
}

/// <summary>Stands in for analytics and crash reports. The events are only logged on this machine, where tests can read them.</summary>
public static class EventLog
{
    private const int Kept = 2000;
    private const long LargestFile = 1 << 20;
    private static readonly List<LoggedEvent> Log = [];
    private static Task writing = Task.CompletedTask;

    static EventLog() => Statics.OnReset(() =>
    {
        Flush();
        lock (Log) Log.Clear();
        LogFile = null;
    });

    /// <summary>Each event is also appended to this file. When null, the events are only kept in memory.</summary>
    public static string? LogFile { get; set; }

    /// <summary>The events, oldest first.</summary>
    public static LoggedEvent[] Events
    {
        get { lock (Log) return [.. Log]; }
    }

    public static void Write(string service, string name, IReadOnlyDictionary<string, object?>? parameters = null)
    {
        // The log keeps a copy of the parameters, because the caller may change its map and use it for another event.
        Dictionary<string, object?> copy = parameters?.ToDictionary() ?? [];
        var entry = new LoggedEvent(service, name, copy);
        lock (Log)
        {
            Log.Add(entry);
            // Removing from the start moves all other events. So a tenth is removed at once, and not one event at every call.
            if (Log.Count > Kept) Log.RemoveRange(0, Kept / 10);
            if (LogFile is not { } file) return;
            var line = $"{DateTime.Now:yyyy-MM-dd HH:mm:ss.fff} {entry}\n";
            writing = writing.ContinueWith(_ => Append(file, line), TaskScheduler.Default);
        }
    }

    /// <summary>Waits until all lines are on the disk, but no longer than two seconds.</summary>
    public static void Flush() => writing.Wait(TimeSpan.FromSeconds(2));

    private static void Append(string file, string line)
    {
        try
        {
            var isFull = new FileInfo(file) is { Exists: true, Length: > LargestFile };
            if (isFull) File.Move(file, file + ".old", overwrite: true);
            File.AppendAllText(file, line);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The game goes on without the log, for example when the disk is full.
        }
    }
}
