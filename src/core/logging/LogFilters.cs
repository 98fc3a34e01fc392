/*
 * Supplies two filters for LoggerKernel, which asks its current filter before each message: one
 * accepts everything, the other leaves the answer to a delegate.
 */
namespace Kelvo.ToolKit.Core;

public sealed class AllowAllFilter : ILoggerFilter
{
    public bool Accepts(LogLevel logLevel, Type source, Exception? exception) => true;
}

public sealed class FuncFilter(Func<LogLevel, Type, Exception?, bool> filter) : ILoggerFilter
{
    private readonly Func<LogLevel, Type, Exception?, bool> filter = filter ?? throw new ArgumentNullException(nameof(filter));

    public bool Accepts(LogLevel logLevel, Type source, Exception? exception) => filter(logLevel, source, exception);
}
