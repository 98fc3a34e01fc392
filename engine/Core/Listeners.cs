namespace Kelvo.Engine;

/// <summary>Calls all listeners; an exception in one is logged and does not stop the others.</summary>
public static class Listeners
{
    private const int NoValue = 0;

    public static void Raise(this Action? listeners) => Each(listeners, static (listener, _) => listener(), NoValue);

    public static void Raise<T>(this Action<T>? listeners, T value) => Each(listeners, static (listener, v) => listener(v), value);

    public static void Raise<T1, T2>(this Action<T1, T2>? listeners, T1 first, T2 second) =>
        Each(listeners, static (listener, v) => listener(v.first, v.second), (first, second));

    public static void Raise(this EventHandler? listeners, object sender) => listeners.Raise(sender, EventArgs.Empty);

    public static void Raise(this EventHandler? listeners, object sender, EventArgs arguments) =>
        Each(listeners, static (listener, v) => listener(v.sender, v.arguments), (sender, arguments));

    public static void Raise<T>(this EventHandler<T>? listeners, object sender, T arguments) =>
        Each(listeners, static (listener, v) => listener(v.sender, v.arguments), (sender, arguments));

    /// <summary>Raises an event of any delegate type. The methods above are shorter for Action and EventHandler.</summary>
    public static void Each<TListener, TValue>(TListener? listeners, Action<TListener, TValue> call, TValue value)
        where TListener : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try { call(listener, value); }
            catch (Exception e) { EngineConsole.Exception(e, listener.Target as EngineObject); }
        }
    }
}
