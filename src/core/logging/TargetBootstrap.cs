using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>
/// The first call of Configure registers a new target. Later calls do nothing. Only the static members are used, but the classes are
/// abstract instead of static, because static classes can't inherit.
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
