using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>Actions from any thread that run on the main one in the next frame, in the order in which they were posted.</summary>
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

    /// <summary>Makes the queue's object. The game calls this when it starts, so that posted actions run from the first frame on.</summary>
    public static void Initialize() => Run();

    protected override void OnUpdate()
    {
        // The count may be read without the lock: an action that is posted at this very moment runs in the next frame.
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

public static class MainThreadQueueExtension
{
    public static void Execute(this MainThreadQueue? queue, Action action) => MainThreadQueue.Run(action);
}
