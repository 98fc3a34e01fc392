namespace Kelvo.Engine;

/// <summary>Calls all who listen: an exception in one is logged and stops nothing else.</summary>
public static class Listeners
{
    public static void Raise(this Action? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try { listener(); }
            catch (Exception e) { Report(e, listener); }
        }
    }

    public static void Raise<T>(this Action<T>? listeners, T value)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try { listener(value); }
            catch (Exception e) { Report(e, listener); }
        }
    }

    public static void Raise<T1, T2>(this Action<T1, T2>? listeners, T1 first, T2 second)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try { listener(first, second); }
            catch (Exception e) { Report(e, listener); }
        }
    }

    private static void Report(Exception e, Delegate listener) => EngineConsole.Exception(e, listener.Target as EngineObject);
}
