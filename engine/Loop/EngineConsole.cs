using System.Diagnostics;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Kelvo.Engine;

public enum LineKind { Error, Assert, Warning, Log, Exception }

public sealed record ConsoleLine(LineKind Kind, string Text, string Stack, DateTime Time);

/// <summary>The engine's console. Any thread may write lines, and the newest lines are kept.</summary>
public static partial class EngineConsole
{
    private const int MostLines = 5000;
    private static readonly Queue<ConsoleLine> Lines = new();
    private static readonly Queue<ConsoleLine> ForMainThread = new();

    static EngineConsole() => Statics.OnReset(() =>
    {
        lock (Lines) { Lines.Clear(); ForMainThread.Clear(); }
        Enabled = true;
        KeepTags = false;
        Written = null;
        WrittenAnyThread = null;
    });

    public static bool Enabled { get; set; } = true;

    /// <summary>True leaves tags such as those for colours in the text. Otherwise they are removed.</summary>
    public static bool KeepTags { get; set; }

    /// <summary>Raised on the main thread. Lines that other threads have written are reported in the next frame.</summary>
    public static event Action<ConsoleLine>? Written;

    /// <summary>Raised at once, on the thread that writes the line.</summary>
    public static event Action<ConsoleLine>? WrittenAnyThread;

    public static ConsoleLine[] Recent
    {
        get { lock (Lines) return [.. Lines]; }
    }

    public static void Clear()
    {
        lock (Lines) Lines.Clear();
    }

    public static void Log(string text, EngineObject? about = null) => Write(LineKind.Log, text, "", about);
    public static void Warning(string text, EngineObject? about = null) => Write(LineKind.Warning, text, "", about);
    public static void Error(string text, EngineObject? about = null) => Write(LineKind.Error, text, "", about);

    public static void Exception(Exception error, EngineObject? about = null)
    {
        if (error is TargetInvocationException { InnerException: { } inner }) error = inner;
        var where = about is null ? "" : $" in {about.GetType().Name} on {about.Name}";
        Write(LineKind.Exception, $"{error.GetType().Name}{where}: {error.Message}", error.StackTrace ?? "");
    }

    /// <summary>The file and line that this thread is loading. Errors that are written meanwhile begin with it.</summary>
    [ThreadStatic] internal static string? Place;

    public static void Write(LineKind kind, string text, string stack = "", EngineObject? about = null)
    {
        if (!Enabled) return;
        var isError = kind is LineKind.Error or LineKind.Exception;
        // The faults that an AuthoredReader reports begin with their place already.
        if (isError && Place != null && !text.StartsWith(Place, StringComparison.Ordinal)) text = $"{Place}: {text}";
        if (!KeepTags) text = Tags().Replace(text, "");
        if (about is { Name: { Length: > 0 } name } && !text.Contains(name)) text += $" ({name})";
        // Walking the stack takes milliseconds, too long for plain lines, which are written during play.
        if (stack == "" && kind != LineKind.Log) stack = new StackTrace(skipFrames: 1).ToString();
        var line = new ConsoleLine(kind, text, stack, Time.LocalNow);
        lock (Lines)
        {
            Lines.Enqueue(line);
            while (Lines.Count > MostLines) Lines.Dequeue();
            if (!MainThread.IsCurrent) ForMainThread.Enqueue(line);
        }
        Tell(WrittenAnyThread, line);
        if (MainThread.IsCurrent) Tell(Written, line);
    }

    /// <summary>Reports the lines of other threads to the listeners of <see cref="Written"/>.</summary>
    internal static void Deliver()
    {
        while (true)
        {
            ConsoleLine? line;
            lock (Lines)
                if (!ForMainThread.TryDequeue(out line)) return;
            Tell(Written, line);
        }
    }

    private static void Tell(Action<ConsoleLine>? listeners, ConsoleLine line)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try { listener(line); }
            catch (Exception e)
            {
                // This failure is stored without telling the listeners, because they would fail on it again, without end.
                var text = $"{e.GetType().Name} in a listener of the console: {e.Message}";
                var failure = new ConsoleLine(LineKind.Exception, text, e.StackTrace ?? "", line.Time);
                lock (Lines) Lines.Enqueue(failure);
            }
        }
    }

    [GeneratedRegex("</?(color|b|i|size)(=[^>]*)?>")]
    private static partial Regex Tags();
}
