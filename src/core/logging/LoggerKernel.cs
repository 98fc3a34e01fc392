using System.Collections.Concurrent;
using System.Globalization;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>
/// Gives every message that the filter accepts to all targets, in the order in which they were registered. Without targets, the message
/// goes to the engine's console. When a filter or target throws, the caller does not notice. A filter that throws counts as accepting the
/// message.
/// </summary>
public static class LoggerKernel
{
    private static readonly ConcurrentDictionary<Type, LogSystem> RegisteredLoggers = new();
    private static readonly Lock TargetsLock = new();
    private static readonly EngineConsoleLogTarget defaultLogTarget = new();
    private static volatile ILoggerFilter loggerFilter = new AllowAllFilter();

    // A change of the targets makes a new array and never alters the old one. LogToTargets can therefore read the array without a lock.
    private static volatile ILoggerTarget[] targets = [];

    static LoggerKernel() => Statics.OnReset(() =>
    {
        targets = [];
        loggerFilter = new AllowAllFilter();
    });

    /// <summary>Adds a target after the present ones, unless it is registered already.</summary>
    public static void RegisterTarget(ILoggerTarget target)
    {
        lock (TargetsLock)
        {
            if (!targets.Contains(target)) targets = [.. targets, target];
        }
    }

    /// <summary>Replaces the present targets.</summary>
    public static void RegisterTargets(IEnumerable<ILoggerTarget> newTargets)
    {
        lock (TargetsLock) targets = [.. newTargets.Distinct()];
    }

    public static void SetLoggerFilter(ILoggerFilter filter) => loggerFilter = filter;

    public static void SetLoggerFilter(Func<LogLevel, Type, Exception?, bool> filter) => loggerFilter = new FuncFilter(filter);

    public static void Log(LogLevel level, Type source, object? param)
    {
        if (AcceptedByFilter(level, source, null))
            LogToTargets(level, source, Text(param), null);
    }

    public static void Log(LogLevel level, Type source, string format, object?[] param)
    {
        if (AcceptedByFilter(level, source, null)) LogToTargets(level, source, Fill(format, param), null);
    }

    internal static void Log(LogLevel level, Type source, string message, Exception? exception)
    {
        if (AcceptedByFilter(level, source, exception)) LogToTargets(level, source, message, exception);
    }

    internal static ILog For(Type type)
    {
        if (type == null) throw new ArgumentNullException(nameof(type), "Logger source type cannot be null");
        return RegisteredLoggers.GetOrAdd(type, source => new LogSystem(source));
    }

    private static string Fill(string format, object?[] arguments)
    {
        // Braces are plain text when there are no arguments.
        if (arguments is not { Length: > 0 }) return format;
        try
        {
            return string.Format(CultureInfo.InvariantCulture, format, arguments);
        }
        catch (FormatException)
        {
            return $"{format} {string.Join(", ", arguments.Select(Text))}";
        }
    }

    private static string Text(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";

    private static bool AcceptedByFilter(LogLevel level, Type source, Exception? exception)
    {
        try
        {
            return loggerFilter.Accepts(level, source, exception);
        }
        catch (Exception failure)
        {
            Report(failure);
            return true;
        }
    }

    private static void LogToTargets(LogLevel level, Type source, string message, Exception? exception)
    {
        var current = targets;
        if (current.Length == 0) defaultLogTarget.Log(level, source, message, exception);
        foreach (var target in current)
        {
            try
            {
                target.Log(level, source, message, exception);
            }
            catch (Exception failure)
            {
                Report(failure);
            }
        }
    }

    private static void Report(Exception failure) => defaultLogTarget.Log(LogLevel.Error, typeof(LoggerKernel), "", failure);
}
