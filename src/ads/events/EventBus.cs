using System.Collections.Concurrent;
using Kelvo.Engine;

namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>
/// Runs queued actions on the main thread, in the order in which they were queued. Any thread may queue an action. When an action fails,
/// the following actions still run.
/// </summary>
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
