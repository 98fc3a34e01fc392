using System.Collections;

namespace Kelvo.Engine;

/// <summary>Records, components and assets may have these; loader and copier call them.</summary>
public interface IStoreHooks
{
    void BeforeStoring();

    /// <summary>Also on objects that never wake, templates among them, and again when more fields were laid over.</summary>
    void AfterLoading();
}

/// <summary>Copies authored values deeply; references into what is copied point into the copy, all others are shared.</summary>
internal sealed class Copier
{
    private readonly Dictionary<object, object> copies = new(ReferenceEqualityComparer.Instance);
    private readonly List<IStoreHooks> hooks = [];

    public SceneObject Tree(SceneObject source)
    {
        var copy = Shape(source, null);
        foreach (var (from, to) in copies.ToArray())
            if (from is Component) Fields(from, to);
        foreach (var hook in hooks) Guard(hook, static h => h.AfterLoading());
        return copy;
    }

    public T CopyOf<T>(T source) where T : class => (T)copies[source];

    /// <summary>Of an asset, which elsewhere is shared.</summary>
    public T Asset<T>(T source) where T : EngineObject
    {
        var copy = (T)Activator.CreateInstance(source.GetType(), nonPublic: true)!;
        copies[source] = copy;
        Fields(source, copy);
        foreach (var hook in hooks) Guard(hook, static h => h.AfterLoading());
        return copy;
    }

    public T Record<T>(T source) where T : class
    {
        var copy = (T)Value(source)!;
        foreach (var hook in hooks) Guard(hook, static h => h.AfterLoading());
        return copy;
    }

    public void Fields(object from, object to, bool settingsOnly = false)
    {
        if (from is IStoreHooks hook)
        {
            Guard(hook, static h => h.BeforeStoring());
            hooks.Add((IStoreHooks)to);
        }
        foreach (var field in AuthoredType.Of(from.GetType()).Fields)
            if (!settingsOnly || field.IsSetting) field.Set(to, Value(field.Get(from)));
    }

    /// <summary>Objects and components first, so that references find them.</summary>
    private SceneObject Shape(SceneObject source, SceneObject? parent)
    {
        var copy = SceneObject.Dormant(source.Name);
        if (source.Transform.GetType() != typeof(Transform)) copy.AddComponent(source.Transform.GetType());
        (copy.Tag, copy.Layer, copy.ActiveSelf) = (source.Tag, source.Layer, source.ActiveSelf);
        copies[source] = copy;
        copies[source.Transform] = copy.Transform;
        if (parent != null) copy.Transform.SetParent(parent.Transform, keepWorld: false);
        foreach (var c in source.ComponentList)
            if (c is not Transform && !c.Doomed) copies[c] = copy.AddCopyOf(c);
        foreach (var child in source.Transform.ChildList)
            if (!child.SceneObject.Doomed || source.Doomed) Shape(child.SceneObject, copy);
        return copy;
    }

    private object? Value(object? value)
    {
        switch (value)
        {
            case null or string: return value;
            case ValueType when AuthoredType.IsPlain(value.GetType()): return value;
            case EngineObject: return copies.GetValueOrDefault(value, value);
        }
        if (copies.TryGetValue(value, out var known)) return known;
        switch (value)
        {
            case Array array:
                var items = (Array)array.Clone();
                copies[value] = items;
                for (var i = 0; i < items.Length; i++) items.SetValue(Value(array.GetValue(i)), i);
                return items;
            case IDictionary map:
                var mapCopy = (IDictionary)Activator.CreateInstance(value.GetType())!;
                copies[value] = mapCopy;
                foreach (DictionaryEntry entry in map) mapCopy[Value(entry.Key)!] = Value(entry.Value);
                return mapCopy;
            case IList list:
                var listCopy = (IList)Activator.CreateInstance(value.GetType())!;
                copies[value] = listCopy;
                foreach (var item in list) listCopy.Add(Value(item));
                return listCopy;
        }
        var copy = Activator.CreateInstance(value.GetType(), nonPublic: true)!;
        if (value is not ValueType) copies[value] = copy;
        Fields(value, copy);
        return copy;
    }

    private static void Guard(IStoreHooks hook, Action<IStoreHooks> call)
    {
        try { call(hook); }
        catch (Exception e) { EngineConsole.Exception(e, hook as EngineObject); }
    }
}
