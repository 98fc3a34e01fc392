namespace Kelvo.ToolKit.Core;

public enum LogLevel { Debug = 0, Info = 1, Warning = 2, Error = 3 }

/// <summary>The logger of one class, made by LogFactory. Any thread may use it. Formats have numbered placeholders ("{0}").</summary>
public interface ILog
{
    void Debug(object? message);
    void Debug(string format, params object?[] arguments);
    void Info(object? message);
    void Info(string format, params object?[] arguments);
    void Warning(object? message);
    void Warning(string format, params object?[] arguments);
    void Error(object? message);
    void Error(string format, params object?[] arguments);
    void Error(Exception exception, string message);
}

/// <summary>Receives every message that the filter accepts, on the thread that logs the message.</summary>
public interface ILoggerTarget
{
    void Log(LogLevel logLevel, Type source, string message, Exception? exception);
}

public interface ILoggerFilter
{
    bool Accepts(LogLevel logLevel, Type source, Exception? exception);
}
