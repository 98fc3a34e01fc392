namespace Kelvo.Engine;

public abstract partial class EngineObject
{
    private Dictionary<Type, object>? memory;

    /// <summary>
    /// What code of one kind remembers about this object. It is made when it is first asked for. Each state of a graph has its own actions,
    /// so an action keeps here what the same kind of action in another state must know.
    /// </summary>
    public T Remembered<T>() where T : class, new() => Remembered(static () => new T());

    /// <inheritdoc cref="Remembered{T}()"/>
    public T Remembered<T>(Func<T> make) where T : class
    {
        memory ??= [];
        if (memory.TryGetValue(typeof(T), out var known)) return (T)known;
        var made = make();
        memory[typeof(T)] = made;
        return made;
    }

    /// <summary>Copies what is remembered about another object, if it can be cloned. Other memories belong to one object alone.</summary>
    internal void TakeMemoryOf(EngineObject original)
    {
        if (original.memory == null) return;
        foreach (var (kind, known) in original.memory)
            if (known is ICloneable cloneable) (memory ??= [])[kind] = cloneable.Clone();
    }
}
