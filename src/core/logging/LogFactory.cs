/*
 * Hands out loggers and passes what they are given on to LoggerKernel. Both factory methods end in
 * LoggerKernel.For, which stores loggers by type, so a repeated request for a type returns the
 * same object. A LogSystem holds only its source type. Filter and targets are looked up at each
 * call, so a logger kept in a static field follows later changes of both.
 */
namespace Kelvo.ToolKit.Core;

/// <summary>Every class that logs keeps its logger: <c>static readonly ILog log = LogFactory.CreateFor&lt;T&gt;();</c></summary>
public static class LogFactory
{
    public static ILog CreateFor<T>() => LoggerKernel.For(typeof(T));

    /// <summary>Static classes need this form, since they can't be type arguments.</summary>
    public static ILog Create(Type type) => LoggerKernel.For(type);
}

internal sealed class LogSystem(Type source) : ILog
{
    public void Debug(object? message) => LoggerKernel.Log(LogLevel.Debug, source, message);
    /// <summary>
    /// A call with a lone string binds to this overload with an empty array, and LoggerKernel.Fill
    /// then returns the text as it is.
    /// </summary>
    public void Debug(string format, params object?[] arguments) => LoggerKernel.Log(LogLevel.Debug, source, format, arguments);
    public void Info(object? message) => LoggerKernel.Log(LogLevel.Info, source, message);
    public void Info(string format, params object?[] arguments) => LoggerKernel.Log(LogLevel.Info, source, format, arguments);
    public void Warning(object? message) => LoggerKernel.Log(LogLevel.Warning, source, message);
    public void Warning(string format, params object?[] arguments) => LoggerKernel.Log(LogLevel.Warning, source, format, arguments);
    public void Error(object? message) => LoggerKernel.Log(LogLevel.Error, source, message);
    public void Error(string format, params object?[] arguments) => LoggerKernel.Log(LogLevel.Error, source, format, arguments);
    /// <summary>
    /// The message skips LoggerKernel.Fill, so placeholders in it stay as written. Only this method
    /// hands filter and targets an exception; one passed as a format argument just becomes text.
    /// </summary>
    public void Error(Exception exception, string message) => LoggerKernel.Log(LogLevel.Error, source, message, exception);
}
