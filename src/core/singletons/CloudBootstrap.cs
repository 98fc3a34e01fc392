using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>Whether the cloud services can be used.</summary>
public enum DependencyStatus { Available, Unavailable }

/// <summary>Starts the cloud services once and tells everyone who registered how that went.</summary>
public static class CloudBootstrap
{
    private static readonly Lock InitializeMethodsLocker = new();
    private static Action<DependencyStatus>? initializeMethods;
    private static DependencyStatus? dependencyStatus;

    static CloudBootstrap() => Statics.OnReset(() =>
    {
        initializeMethods = null;
        dependencyStatus = null;
        CheckDependencies = StandIn;
    });

    /// <summary>Finds out whether the services can be used. Here local code stands in for them, so they always can.</summary>
    public static Func<Task<DependencyStatus>> CheckDependencies { get; set; } = StandIn;

    /// <summary>Call it on the main thread: the callbacks come there, in the order in which they were registered.</summary>
    public static async void Configure()
    {
        if (dependencyStatus != null) return;
        var status = DependencyStatus.Unavailable;
        try
        {
            status = await CheckDependencies();
        }
        catch (Exception e)
        {
            EngineConsole.Exception(e);
        }
        MainThreadQueue.Run(() => Finish(status));
    }

    /// <summary>The callback runs at once when the result is known, else as soon as it is.</summary>
    public static void RegisterCallback(Action<DependencyStatus> callback)
    {
        lock (InitializeMethodsLocker)
        {
            if (dependencyStatus == null)
            {
                initializeMethods += callback;
                return;
            }
        }
        callback(dependencyStatus.Value);
    }

    private static void Finish(DependencyStatus status)
    {
        Action<DependencyStatus>? waiting;
        lock (InitializeMethodsLocker)
        {
            dependencyStatus = status;
            waiting = initializeMethods;
            initializeMethods = null;
        }
        waiting.Raise(status);
    }

    private static Task<DependencyStatus> StandIn() => Task.FromResult(DependencyStatus.Available);
}
