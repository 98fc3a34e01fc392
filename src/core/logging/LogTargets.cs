using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>Writes the message without a tag, and a line break; it is used when no target is registered.</summary>
public class EngineConsoleLogTarget : ILoggerTarget
{
    public virtual void Log(LogLevel logLevel, Type source, string message, Exception? exception) =>
        EngineConsole.Write(logLevel.ToEngineLogType(), message + Environment.NewLine + exception?.ToLogString(), "");
}

/// <summary>Writes "[tag]: message", the tag being the namespace without the toolkit's prefix.</summary>
public class ConsoleFormatLogTarget : ILoggerTarget
{
    private readonly HashSet<string> excludeFromNames = ["Kelvo.ToolKit.", "Kelvo.Legacy."];
    private Func<Type, string?>? customTypeFormatter;

    public void AddExclude(string text) => excludeFromNames.Add(text);

    public void SetTypeFormatter(Func<Type, string?>? formatter) => customTypeFormatter = formatter;

    public virtual void Log(LogLevel logLevel, Type source, string message, Exception? exception) =>
        EngineConsole.Write(logLevel.ToEngineLogType(), FormatMessage(source, message, exception), "");

    public virtual string FormatMessage(Type source, string message, Exception? exception)
    {
        // A message that begins with a bracket has its own tag and layout.
        if (message.StartsWith('['))
            return exception == null ? message : message + Environment.NewLine + exception.ToLogString();
        return $"[{Tag(source)}]: {message}{Environment.NewLine}{exception?.ToLogString()}";
    }

    private string Tag(Type source)
    {
        if (customTypeFormatter?.Invoke(source) is { Length: > 0 } tag) return tag;
        var module = source.Namespace ?? source.Assembly.GetName().Name ?? "";
        return excludeFromNames.Aggregate(module, (name, excluded) => name.Replace(excluded, ""));
    }
}
