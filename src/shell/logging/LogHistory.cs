using System.Globalization;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Shell;

/// <summary>The last log lines, for the developers' console. Any thread.</summary>
public interface ILogHistory
{
    void Add(string log);

    /// <summary>Entries that contain the text; all for an empty one.</summary>
    IEnumerable<string> LogsWith(string? text);

    /// <summary>Removes those same entries.</summary>
    void CleanUp(string? text);
}

public sealed class LogHistory : ILogHistory
{
    private const int Kept = 5000;
    private readonly List<string> entries = [];

    public void Add(string log)
    {
        var entry = $"{Time.LocalNow.ToString("[hh:mm:ss.ff]", CultureInfo.InvariantCulture)}\n{log}\n";
        lock (entries)
        {
            entries.Add(entry);
            // Many at once, since each removal moves the whole list.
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

/// <summary>Keeps every message in the form of the console's lines.</summary>
public sealed class ConsoleLogHistoryTarget(ILogHistory logHistory) : ConsoleFormatLogTarget
{
    public override void Log(LogLevel logLevel, Type source, string message, Exception? exception)
    {
        // A message that begins with a bracket has its own tag. It is kept alone: its exception stands in the console only.
        var hasOwnTag = message.StartsWith('[');
        logHistory.Add(hasOwnTag ? message : FormatMessage(source, message, exception));
    }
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
