using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>Whether the cloud services can be used.</summary>
public enum DependencyStatus { Available, Unavailable }

/// <summary>Checks once whether the cloud services can be used, and passes the result to all registered callbacks.</summary>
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

    /// <summary>By default the services count as available, since the game uses local code in their place.</summary>
    public static Func<Task<DependencyStatus>> CheckDependencies { get; set; } = StandIn;

    /// <summary>The waiting callbacks run on the main thread, in the order in which they were registered.</summary>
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

    /// <summary>When the result is known already, the callback runs at once, on the caller's thread.</summary>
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
