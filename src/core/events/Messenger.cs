using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>
/// The event bus of the whole game. Only the main thread may use it. All listeners of one event take arguments of the same types, and run
/// in the order in which they were added. When a listener throws, the listeners after it do not run, and the sender gets the exception.
/// </summary>
public static partial class Messenger
{
    private static readonly Dictionary<string, Delegate?> table = new(StringComparer.Ordinal);
    private static readonly List<string> permanentMessages = [];
    private static MessengerHelper? messengerHelper;

    static Messenger() => Statics.OnReset(() =>
    {
        table.Clear();
        permanentMessages.Clear();
        messengerHelper = null;
    });

    /// <summary>The listeners of each event, by the event's name.</summary>
    public static IReadOnlyDictionary<string, Delegate?> eventTable => table;

    /// <summary><see cref="Cleanup"/> keeps the listeners of a permanent event.</summary>
    public static void MarkAsPermanent(string eventType) => permanentMessages.Add(eventType);

    public static void Cleanup()
    {
        foreach (var name in table.Keys.Except(permanentMessages).ToList()) table.Remove(name);
    }

    public static void PrintEventTable()
    {
        EngineConsole.Log("\t\t\t=== MESSENGER PrintEventTable ===");
        foreach (var (name, listeners) in table) EngineConsole.Log($"\t\t\t{name}\t\t{listeners}");
        EngineConsole.Log("\n");
    }

    // The messages of these methods keep the wording of older builds, mistakes included.
    public static void OnListenerAdding(string eventType, Delegate? listener)
    {
        if (!table.TryGetValue(eventType, out var current)) table.Add(eventType, null);
        else if (current != null && listener != null && current.GetType() != listener.GetType())
            throw new ListenerException(
                $"Attempting to add listener with inconsistent signature for event type {eventType}. " +
                $"Current listeners have type {current.GetType()} and listener being added has type {listener.GetType()}");
    }

    public static void OnListenerRemoving(string eventType, Delegate? listener)
    {
        if (!table.TryGetValue(eventType, out var current))
            throw new ListenerException(
                $"Attempting to remove listener for type \"{eventType}\" but Messenger doesn't know about this event type.");
        if (current == null)
            throw new ListenerException(
                $"Attempting to remove listener with for event type \"{eventType}\" but current listener is null.");
        if (listener != null && current.GetType() != listener.GetType())
            throw new ListenerException(
                $"Attempting to remove listener with inconsistent signature for event type {eventType}. " +
                $"Current listeners have type {current.GetType()} and listener being removed has type {listener.GetType()}");
    }

    public static void OnListenerRemoved(string eventType)
    {
        if (table.TryGetValue(eventType, out var current) && current == null) table.Remove(eventType);
    }

    /// <summary>Checks nothing, since an event may be sent without any listeners.</summary>
    public static void OnBroadcasting(string eventType) { }

    public static BroadcastException CreateBroadcastSignatureException(string eventType) =>
        new($"Broadcasting message \"{eventType}\" but listeners have a different signature than the broadcaster.");

    private static void Add(string eventType, Delegate? listener)
    {
        EnsureHelper();
        OnListenerAdding(eventType, listener);
        table[eventType] = Delegate.Combine(table[eventType], listener);
    }

    private static void Remove(string eventType, Delegate? listener)
    {
        OnListenerRemoving(eventType, listener);
        table[eventType] = Delegate.Remove(table[eventType], listener);
        OnListenerRemoved(eventType);
    }

    private static void RemoveIfKnown(string eventType, Delegate? listener)
    {
        if (table.ContainsKey(eventType)) Remove(eventType, listener);
    }

    /// <summary>
    /// Returns null when nobody has subscribed to the event. Throws when the listeners take other arguments than the sender gives, or when
    /// null was subscribed.
    /// </summary>
    private static TCallback? Find<TCallback>(string eventType) where TCallback : Delegate
    {
        if (!table.TryGetValue(eventType, out var listeners)) return null;
        return listeners as TCallback ?? throw CreateBroadcastSignatureException(eventType);
    }

    /// <summary>The helper cleans up the event bus when the game ends.</summary>
    private static void EnsureHelper()
    {
        if (!messengerHelper) messengerHelper = new SceneObject("MessengerHelper").AddComponent<MessengerHelper>();
    }

    public sealed class ListenerException(string message) : Exception(message);

    public sealed class BroadcastException(string message) : Exception(message);
}
