using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>Registers a set of targets once and drops Debug messages from then on.</summary>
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

/// <summary>
/// Adds one target of its kind, once a process. Only the static members are used; the classes are abstract since static ones can't inherit.
/// </summary>
public abstract class TargetBootstrap<TTarget> where TTarget : ILoggerTarget, new()
{
    static TargetBootstrap() => Statics.OnReset(() => Initialized = false);

    public static bool Initialized { get; private set; }

    public static void Configure()
    {
        if (Initialized) return;
        LoggerKernel.RegisterTarget(new TTarget());
        Initialized = true;
    }
}

public abstract class ConsoleFormatLogTargetBootstrap : TargetBootstrap<ConsoleFormatLogTarget>;
