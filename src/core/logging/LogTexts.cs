using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

public static class LogLevelExtensions
{
    public static LineKind ToEngineLogType(this LogLevel level) => level switch
    {
        LogLevel.Warning => LineKind.Warning,
        LogLevel.Error => LineKind.Error,
        _ => LineKind.Log,
    };

    public static string AsShortening(this LogLevel level) => level switch
    {
        LogLevel.Debug => "DBG",
        LogLevel.Info => "INF",
        LogLevel.Warning => "WRN",
        LogLevel.Error => "ERR",
        _ => "???",
    };
}

public static class ExceptionExtension
{
    /// <summary>
    /// Gives the message and stack of the exception and of all its inner exceptions. Exceptions without a message are left out. The line
    /// break between a message and its stack is "\r\n" on every system. Programs that read the log may depend on that.
    /// </summary>
    public static string ToLogString(this Exception exception) =>
        string.Join(Environment.NewLine, Chain(exception)
            .Where(e => !string.IsNullOrWhiteSpace(e.Message))
            .Select(e => $"{e.Message.Trim()}\r\n\t{e.StackTrace}"));

    private static IEnumerable<Exception> Chain(Exception exception)
    {
        IEnumerable<Exception> inner = exception switch
        {
            AggregateException several => several.InnerExceptions,
            { InnerException: { } one } => [one],
            _ => [],
        };
        return inner.SelectMany(Chain).Prepend(exception);
    }
}
