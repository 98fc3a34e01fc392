namespace Kelvo.ToolKit.Core;

/// <summary>Writes on the main thread. What another thread logs is written in the next frame.</summary>
public sealed class ThreadSafeEngineConsoleLogTarget : EngineConsoleLogTarget
{
    public override void Log(LogLevel logLevel, Type source, string message, Exception? exception) =>
        MainThreadQueue.Run(() => base.Log(logLevel, source, message, exception));
}

/// <summary>Writes on the main thread. What another thread logs is written in the next frame.</summary>
public sealed class ThreadSafeConsoleFormatLogTarget : ConsoleFormatLogTarget
{
    public override void Log(LogLevel logLevel, Type source, string message, Exception? exception) =>
        MainThreadQueue.Run(() => base.Log(logLevel, source, message, exception));
}

/// <summary>Its static method Configure adds a <see cref="ThreadSafeEngineConsoleLogTarget"/> to the log.</summary>
public abstract class ThreadSafeEngineConsoleLogTargetBootstrap : TargetBootstrap<ThreadSafeEngineConsoleLogTarget>;

/// <summary>Its static method Configure adds a <see cref="ThreadSafeConsoleFormatLogTarget"/> to the log.</summary>
public abstract class ThreadSafeConsoleFormatLogTargetBootstrap : TargetBootstrap<ThreadSafeConsoleFormatLogTarget>;
