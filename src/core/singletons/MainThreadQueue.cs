using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>Any thread may post actions. They run on the main thread in the next frame, in the order in which they were posted.</summary>
public sealed class MainThreadQueue : SingletonComponent<MainThreadQueue>
{
    private static readonly Lock Locker = new();
    private static readonly Queue<Action> CallQueue = new();
    private static readonly List<Action> CallQueueCopy = [];

    static MainThreadQueue() => Statics.OnReset(() =>
    {
        lock (Locker) CallQueue.Clear();
        CallQueueCopy.Clear();
    });

    public static void Dispatch(Action? action)
    {
        if (action == null) return;
        lock (Locker) CallQueue.Enqueue(action);
    }

    public static void Dispatch(Action?[]? actions)
    {
        foreach (var action in actions ?? []) Dispatch(action);
    }

    /// <summary>Runs the action at once on the main thread, and from any other thread in the next frame.</summary>
    public static void Run(Action action)
    {
        if (MainThread.IsCurrent) action();
        else Dispatch(action);
    }

    /// <summary>Creates the component that runs the actions. The game calls Initialize when it starts.</summary>
    public static void Initialize() => _ = Instance;

    protected override void OnUpdate()
    {
        // The count is read without the lock. If that misses an action that is being posted right now, the action runs in the next frame.
        if (CallQueue.Count == 0) return;
        lock (Locker)
        {
            CallQueueCopy.AddRange(CallQueue);
            CallQueue.Clear();
        }
        foreach (var action in CallQueueCopy) action.Raise();
        CallQueueCopy.Clear();
    }
}
