/*
 * Wraps the logger that LogFactory creates for T and forwards each call to it unchanged, so a
 * class can have its logger injected instead of calling the factory.
 */
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Shell;

/// <summary>The logger of the class T. Classes use this type to have their logger injected.</summary>
public interface ILogger<T> : ILog;

public sealed class Logger<T> : ILogger<T>
{
    private readonly ILog logger = LogFactory.CreateFor<T>();

    public void Debug(object? message) => logger.Debug(message);
    /// <summary>
    /// Format and arguments are passed on separately, which leaves building the text to the inner
    /// logger.
    /// </summary>
    public void Debug(string format, params object?[] arguments) => logger.Debug(format, arguments);
    public void Info(object? message) => logger.Info(message);
    public void Info(string format, params object?[] arguments) => logger.Info(format, arguments);
    public void Warning(object? message) => logger.Warning(message);
    public void Warning(string format, params object?[] arguments) => logger.Warning(format, arguments);
    public void Error(object? message) => logger.Error(message);
    public void Error(string format, params object?[] arguments) => logger.Error(format, arguments);
    /// <summary>
    /// The exception travels beside the message, so the inner logger receives the object itself.
    /// </summary>
    public void Error(Exception exception, string message) => logger.Error(exception, message);
}
