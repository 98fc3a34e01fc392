using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Shell;

public readonly record struct CrashReportBootstrapConfig(bool EnableCrashReportLoggerTarget);

/// <summary>Sends log lines and errors to the crash reporter as soon as the cloud services are available.</summary>
public static class CrashReportBootstrap
{
    private static readonly ILog Log = LogFactory.Create(typeof(CrashReportBootstrap));
    private static CrashReportBootstrapConfig activeConfig;
    private static bool initialized;

    static CrashReportBootstrap() => Statics.OnReset(() => initialized = false);

    public static void Configure(CrashReportBootstrapConfig config)
    {
        activeConfig = config;
        CloudBootstrap.RegisterCallback(InitializeCrashReports);
    }

    private static void InitializeCrashReports(DependencyStatus status)
    {
        if (initialized) return;
        if (status != DependencyStatus.Available)
        {
            Log.Debug(status);
            Log.Error("The crash reporter cannot be used: the cloud services lack something that they depend on");
            return;
        }
        if (activeConfig.EnableCrashReportLoggerTarget) LoggerKernel.RegisterTarget(new CrashReportLoggerTarget());
        initialized = true;
        Log.Debug("The crash reporter is ready");
    }
}

/// <summary>
/// Sends a report for each logged error. Other log lines are collected and sent with the next report. Reports hold the logged message, not
/// the exception.
/// </summary>
public sealed class CrashReportLoggerTarget : ILoggerTarget
{
    public void Log(LogLevel logLevel, Type source, string message, Exception? exception)
    {
        switch (logLevel)
        {
            case LogLevel.Debug or LogLevel.Info or LogLevel.Warning:
                CrashReporter.Log(Format(logLevel, source, message));
                break;
            case LogLevel.Error:
                Report(source, message);
                break;
            default:
                Report(typeof(CrashReportLoggerTarget), $"Unexpected enum value - [LogLevel: {(int)logLevel}]");
                break;
        }
    }

    private static void Report(Type source, string message) =>
        CrashReporter.RecordException(Format(LogLevel.Error, source, message).AsException());

    private static string Format(LogLevel level, Type source, string message) => $"[{level.AsShortening()} | {source.Name}] {message}";
}

/// <summary>An error that was logged, not thrown.</summary>
public sealed class LogError(string message) : Exception(message);

public static class LogErrorExtensions
{
    public static LogError AsException(this string text) => new(text);
}

/// <summary>Stands in for a crash reporter and writes the reports to the local event log. Every thread may call it.</summary>
public static class CrashReporter
{
    public const string ServiceName = "crash";
    private const int KeptLines = 50;
    private static readonly Queue<string> Lines = new();

    static CrashReporter() => Statics.OnReset(() => { lock (Lines) Lines.Clear(); });

    public static void Log(string line)
    {
        lock (Lines)
        {
            Lines.Enqueue(line);
            if (Lines.Count > KeptLines) Lines.Dequeue();
        }
    }

    /// <summary>Reports an error together with the lines that were logged before it. The game goes on.</summary>
    public static void RecordException(Exception error)
    {
        string before;
        lock (Lines) before = Lines.Separated("\n");
        EventLog.Write(ServiceName, error.Message, new Dictionary<string, object?> { ["before"] = before });
    }
}
