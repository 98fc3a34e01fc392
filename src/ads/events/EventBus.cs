using System.Collections.Concurrent;
using Kelvo.Engine;

namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>Runs on the main thread, in order, what any thread has queued. One action that fails stops no other.</summary>
public sealed class EventBus : Script
{
    private static readonly ConcurrentQueue<Action> Queue = [];

    static EventBus() => Statics.OnReset(Queue.Clear);

    public static void Enqueue(Action action) => Queue.Enqueue(action);

    protected override void OnUpdate() => ReadAndInvoke();

    private static void ReadAndInvoke()
    {
        while (Queue.TryDequeue(out var action)) action.Raise();
    }
}
