using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>
/// The first call of Configure registers the targets, and from then on Debug messages are dropped. Later calls do nothing.
/// </summary>
public static class LoggingTargetsBootstrap
{
    static LoggingTargetsBootstrap() => Statics.OnReset(() => Initialized = false);

    public static bool Initialized { get; private set; }

    public static void Configure(ILoggerTarget?[]? targets)
    {
        if (Initialized || targets is not { Length: > 0 }) return;
        LoggerKernel.RegisterTargets(targets.OfType<ILoggerTarget>());
        LoggerKernel.SetLoggerFilter(new ReleaseFilter());
        Initialized = true;
    }
}
