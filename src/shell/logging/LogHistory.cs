using System.Globalization;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Shell;

/// <summary>Keeps the latest log lines for the debug console. Every thread may call it.</summary>
public interface ILogHistory
{
    void Add(string log);

    /// <summary>Gives the entries that contain the text. An empty text gives all entries.</summary>
    IEnumerable<string> LogsWith(string? text);

    /// <summary>Removes the entries that contain the text. An empty text removes all entries.</summary>
    void CleanUp(string? text);
}

public sealed class LogHistory : ILogHistory
{
    private const int Kept = 5000;
    private readonly List<string> entries = [];

    public void Add(string log)
    {
        // All pages of the debug console show the time on a 12-hour clock.
        var entry = $"{Time.LocalNow.ToString("[hh:mm:ss.ff]", CultureInfo.InvariantCulture)}\n{log}\n";
        lock (entries)
        {
            entries.Add(entry);
            // A tenth of the entries goes at once, because each removal moves the rest of the list.
            if (entries.Count > Kept) entries.RemoveRange(0, Kept / 10);
        }
    }

    public IEnumerable<string> LogsWith(string? text)
    {
        lock (entries) return [.. entries.Where(log => Has(log, text))];
    }

    public void CleanUp(string? text)
    {
        lock (entries) entries.RemoveAll(log => Has(log, text));
    }

    private static bool Has(string log, string? text) => string.IsNullOrEmpty(text) || log.Contains(text, StringComparison.Ordinal);
}

/// <summary>Adds every logged message to the history.</summary>
public sealed class ConsoleLogHistoryTarget(ILogHistory logHistory) : ConsoleFormatLogTarget
{
    public override void Log(LogLevel logLevel, Type source, string message, Exception? exception) =>
        logHistory.Add(FormatMessage(source, message, exception));
}

public static class ConsoleLogHistoryTargetBootstrap
{
    static ConsoleLogHistoryTargetBootstrap() => Statics.OnReset(() => Initialized = false);

    public static bool Initialized { get; private set; }

    public static void Configure(ILogHistory logHistory)
    {
        if (Initialized) return;
        LoggerKernel.RegisterTarget(new ConsoleLogHistoryTarget(logHistory));
        Initialized = true;
    }
}
