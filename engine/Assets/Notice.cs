namespace Kelvo.Engine;

/// <summary>
/// An event of a component. Code adds listeners to it, and files wire calls to it. A copy of the component gets the wired calls, but not
/// the listeners.
/// </summary>
public abstract class NoticeBase : IAuthored
{
    [Authored] private List<WiredCall> calls = [];

    /// <summary>The calls are written as a list of <c>{ on: object, call: Component.Method, with: value }</c>.</summary>
    void IAuthored.ReadFrom(YamlNode node, AuthoredReader reader) => reader.Put(this, nameof(calls), node);

    private protected void RaiseCalls(params ReadOnlySpan<object?> arguments)
    {
        for (var i = 0; i < calls.Count; i++)
        {
            try { calls[i].Invoke(arguments); }
            catch (Exception e) { EngineConsole.Exception(e, calls[i].Target); }
        }
    }
}

public sealed class Notice : NoticeBase
{
    private Action? listeners;
    public void Add(Action listener) => listeners += listener;
    public void Remove(Action listener) => listeners -= listener;

    /// <summary>Removes the listeners that code has added. The wired calls stay.</summary>
    public void RemoveAll() => listeners = null;

    public void Raise()
    {
        RaiseCalls();
        listeners.Raise();
    }
}

public class Notice<T> : NoticeBase
{
    private Action<T>? listeners;
    public void Add(Action<T> listener) => listeners += listener;
    public void Remove(Action<T> listener) => listeners -= listener;
    public void RemoveAll() => listeners = null;

    public void Raise(T value)
    {
        RaiseCalls(value);
        listeners.Raise(value);
    }
}

public class Notice<T1, T2> : NoticeBase
{
    private Action<T1, T2>? listeners;
    public void Add(Action<T1, T2> listener) => listeners += listener;
    public void Remove(Action<T1, T2> listener) => listeners -= listener;
    public void RemoveAll() => listeners = null;

    public void Raise(T1 first, T2 second)
    {
        RaiseCalls(first, second);
        listeners.Raise(first, second);
    }
}
