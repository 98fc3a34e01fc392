/*
 * Gives the event bus its typed public calls, which keep no state themselves and pass the work to
 * Add, Remove, RemoveIfKnown and Find. A listener is registered under an event name, and a later
 * send looks up that name with the matching Callback type and invokes what it finds. The groups
 * differ in the number of type parameters, so a change to how one group behaves must be repeated
 * in the others to keep them alike.
 */
namespace Kelvo.ToolKit.Core;

// Each method exists for zero to five arguments. AddListener does the same as Subscribe, and Broadcast the same as Dispatch. When an event
// has no listeners, RemoveListener throws and Unsubscribe does nothing.
public static partial class Messenger
{
    /// <summary>
    /// The compiler does not tie an event name to argument types, so the listener and the sender
    /// must agree on both.
    /// </summary>
    public static void AddListener(string eventType, Callback? handler) => Add(eventType, handler);
    public static void RemoveListener(string eventType, Callback? handler) => Remove(eventType, handler);
    public static void Subscribe(string eventType, Callback? handler) => Add(eventType, handler);
    public static void Unsubscribe(string eventType, Callback? handler) => RemoveIfKnown(eventType, handler);
    /// <summary>
    /// Listeners run inside this call, before it returns, and an exception that one of them lets
    /// out reaches the sender. When Find gives null, nothing is invoked.
    /// </summary>
    public static void Broadcast(string eventType) => Find<Callback>(eventType)?.Invoke();
    public static void Dispatch(string eventType) => Find<Callback>(eventType)?.Invoke();

    public static void AddListener<T>(string eventType, Callback<T>? handler) => Add(eventType, handler);
    public static void RemoveListener<T>(string eventType, Callback<T>? handler) => Remove(eventType, handler);
    public static void Subscribe<T>(string eventType, Callback<T>? handler) => Add(eventType, handler);
    public static void Unsubscribe<T>(string eventType, Callback<T>? handler) => RemoveIfKnown(eventType, handler);
    /// <summary>
    /// T comes from the declared type of the argument unless the caller writes it out: a plain 1
    /// looks for Callback&lt;int&gt;, and 1f for Callback&lt;float&gt;. Callback has no variance,
    /// so a Callback&lt;object&gt; does not stand in for a Callback&lt;string&gt;.
    /// </summary>
    public static void Broadcast<T>(string eventType, T a) => Find<Callback<T>>(eventType)?.Invoke(a);
    public static void Dispatch<T>(string eventType, T a) => Find<Callback<T>>(eventType)?.Invoke(a);

    /// <summary>
    /// The order of the types counts, because Callback&lt;int, string&gt; and Callback&lt;string,
    /// int&gt; are different delegate types.
    /// </summary>
    public static void AddListener<T, U>(string eventType, Callback<T, U>? handler) => Add(eventType, handler);
    public static void RemoveListener<T, U>(string eventType, Callback<T, U>? handler) => Remove(eventType, handler);
    public static void Subscribe<T, U>(string eventType, Callback<T, U>? handler) => Add(eventType, handler);
    public static void Unsubscribe<T, U>(string eventType, Callback<T, U>? handler) => RemoveIfKnown(eventType, handler);
    /// <summary>
    /// Sending 3 and "B" makes T int and U string, so Find is asked for Callback&lt;int,
    /// string&gt;, which then gets both values in that order.
    /// </summary>
    public static void Broadcast<T, U>(string eventType, T a, U b) => Find<Callback<T, U>>(eventType)?.Invoke(a, b);
    public static void Dispatch<T, U>(string eventType, T a, U b) => Find<Callback<T, U>>(eventType)?.Invoke(a, b);

    public static void AddListener<T, U, V>(string eventType, Callback<T, U, V>? handler) => Add(eventType, handler);
    public static void RemoveListener<T, U, V>(string eventType, Callback<T, U, V>? handler) => Remove(eventType, handler);
    public static void Subscribe<T, U, V>(string eventType, Callback<T, U, V>? handler) => Add(eventType, handler);
    public static void Unsubscribe<T, U, V>(string eventType, Callback<T, U, V>? handler) => RemoveIfKnown(eventType, handler);
    public static void Broadcast<T, U, V>(string eventType, T a, U b, V c) => Find<Callback<T, U, V>>(eventType)?.Invoke(a, b, c);
    public static void Dispatch<T, U, V>(string eventType, T a, U b, V c) => Find<Callback<T, U, V>>(eventType)?.Invoke(a, b, c);

    public static void AddListener<T, U, V, W>(string eventType, Callback<T, U, V, W>? handler) => Add(eventType, handler);
    public static void RemoveListener<T, U, V, W>(string eventType, Callback<T, U, V, W>? handler) => Remove(eventType, handler);
    public static void Subscribe<T, U, V, W>(string eventType, Callback<T, U, V, W>? handler) => Add(eventType, handler);
    public static void Unsubscribe<T, U, V, W>(string eventType, Callback<T, U, V, W>? handler) => RemoveIfKnown(eventType, handler);
    /// <summary>
    /// The caller's arguments are evaluated before the lookup, so costly values are computed even
    /// when nobody listens.
    /// </summary>
    public static void Broadcast<T, U, V, W>(string eventType, T a, U b, V c, W d) =>
        Find<Callback<T, U, V, W>>(eventType)?.Invoke(a, b, c, d);
    public static void Dispatch<T, U, V, W>(string eventType, T a, U b, V c, W d) =>
        Find<Callback<T, U, V, W>>(eventType)?.Invoke(a, b, c, d);

    public static void AddListener<T, U, V, W, X>(string eventType, Callback<T, U, V, W, X>? handler) => Add(eventType, handler);
    public static void RemoveListener<T, U, V, W, X>(string eventType, Callback<T, U, V, W, X>? handler) => Remove(eventType, handler);
    public static void Subscribe<T, U, V, W, X>(string eventType, Callback<T, U, V, W, X>? handler) => Add(eventType, handler);
    public static void Unsubscribe<T, U, V, W, X>(string eventType, Callback<T, U, V, W, X>? handler) => RemoveIfKnown(eventType, handler);
    /// <summary>
    /// Five values are the most that one event can carry separately. An event with more has to
    /// group them in one object, which then counts as a single argument.
    /// </summary>
    public static void Broadcast<T, U, V, W, X>(string eventType, T a, U b, V c, W d, X e) =>
        Find<Callback<T, U, V, W, X>>(eventType)?.Invoke(a, b, c, d, e);
    public static void Dispatch<T, U, V, W, X>(string eventType, T a, U b, V c, W d, X e) =>
        Find<Callback<T, U, V, W, X>>(eventType)?.Invoke(a, b, c, d, e);
}
