using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>
/// Writes the message and a line break, and then the exception, if there is one. LoggerKernel uses this target while no target is
/// registered.
/// </summary>
public class EngineConsoleLogTarget : ILoggerTarget
{
    public virtual void Log(LogLevel logLevel, Type source, string message, Exception? exception) =>
        EngineConsole.Write(logLevel.ToEngineLogType(), message + Environment.NewLine + exception?.ToLogString(), stack: "");
}

/// <summary>
/// Writes "[tag]: message" and the exception. The tag is the namespace of the class that logs, without the toolkit's prefix, unless a type
/// formatter gives another tag. A message that begins with "[" is written alone.
/// </summary>
public class ConsoleFormatLogTarget : ILoggerTarget
{
    private readonly HashSet<string> excludeFromNames = ["Kelvo.ToolKit.", "Kelvo.Legacy."];
    private Func<Type, string?>? customTypeFormatter;

    public void AddExclude(string text) => excludeFromNames.Add(text);

    public void SetTypeFormatter(Func<Type, string?>? formatter) => customTypeFormatter = formatter;

    public virtual void Log(LogLevel logLevel, Type source, string message, Exception? exception) =>
        EngineConsole.Write(logLevel.ToEngineLogType(), FormatMessage(source, message, exception), stack: "");

    public virtual string FormatMessage(Type source, string message, Exception? exception)
    {
        var hasOwnTag = message.StartsWith('[');
        if (hasOwnTag) return message;
        return $"[{Tag(source)}]: {message}{Environment.NewLine}{exception?.ToLogString()}";
    }

    private string Tag(Type source)
    {
        if (customTypeFormatter?.Invoke(source) is { Length: > 0 } tag) return tag;
        var module = source.Namespace ?? source.Assembly.GetName().Name ?? "";
        foreach (var excluded in excludeFromNames) module = module.Replace(excluded, "");
        return module;
    }
}
