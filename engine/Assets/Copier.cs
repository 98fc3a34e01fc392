namespace Kelvo.Engine;

/// <summary>Components, assets and records implement this to be told when their fields are read or copied.</summary>
public interface IStoreHooks
{
    /// <summary>Called before the fields are copied or written.</summary>
    void BeforeStoring();

    /// <summary>Called each time after fields were read or copied. Templates get this call too, although they never wake.</summary>
    void AfterLoading();
}

/// <summary>
/// Copies authored values. A reference to an object inside the copied tree leads to the copy of that object. All other references stay the
/// same.
/// </summary>
internal sealed class Copier
{
    private readonly Dictionary<object, object> copies = new(ReferenceEqualityComparer.Instance);
    private readonly List<(Component from, Component to)> components = [];
    private readonly List<IStoreHooks> hooks = [];

    /// <summary>Copies an object with its components and children. The copy wakes when it is put into a scene.</summary>
    public SceneObject Tree(SceneObject source)
    {
        var copy = MakeObjects(source, null);
        foreach (var (original, copied) in copies) ((EngineObject)copied).TakeMemoryOf((EngineObject)original);
        foreach (var (from, to) in components)
        {
            Fields(from, to);
            // A component looks up its late references when it wakes. The copy looks up the same paths from its own place.
            to.LateReferences = from.LateReferences;
        }
        RunHooks();
        return copy;
    }

    /// <summary>The copy of an object or component of the tree.</summary>
    public T CopyOf<T>(T source) where T : class => (T)copies[source];

    /// <summary>Copies an asset with its copy constructor, or field by field when it has none.</summary>
    public T Asset<T>(T source) where T : EngineObject
    {
        if (source.GetType().GetConstructor([source.GetType()]) is { } own) return (T)own.Invoke([source]);
        var copy = (T)Activator.CreateInstance(source.GetType(), nonPublic: true)!;
        copies[source] = copy;
        Fields(source, copy);
        RunHooks();
        return copy;
    }

    /// <summary>
    /// Copies all fields except those with a <see cref="NotASettingAttribute"/>. A component that refers to its own object, or to something
    /// below that object, then refers to the same part of the other object.
    /// </summary>
    public void Settings(Component from, Component to)
    {
        MatchParts(from.SceneObject, to.SceneObject);
        // The other object may have several components of this type.
        copies[from] = to;
        Fields(from, to, settingsOnly: true);
        RunHooks();
    }

    public void Fields(object from, object to, bool settingsOnly = false)
    {
        if (from is IStoreHooks hook)
        {
            Guard(hook, static h => h.BeforeStoring());
            hooks.Add((IStoreHooks)to);
        }
        var type = AuthoredType.Of(from.GetType());
        if (!settingsOnly)
        {
            type.Copy(from, to, this);
            return;
        }
        foreach (var field in type.Fields)
            if (field.IsSetting) field.Copy(from, to, this);
    }

    /// <summary>The copy of an object of the tree. Any other object is returned itself.</summary>
    public object CopyOrSame(EngineObject reference) => copies.GetValueOrDefault(reference, reference);
    public object? Known(object value) => copies.GetValueOrDefault(value);
    public void Remember(object value, object copy) => copies[value] = copy;

    /// <summary>Makes all objects and components. This happens before any value is copied, so that references can lead to them.</summary>
    private SceneObject MakeObjects(SceneObject source, SceneObject? parent)
    {
        var copy = SceneObject.Dormant(source.Name);
        copy.Tag = source.Tag;
        copy.Layer = source.Layer;
        copy.ActiveSelf = source.ActiveSelf;
        copies[source] = copy;
        if (source.Transform is Rectangle)
        {
            // The new rectangle replaces the transform that each new object has. Its values are copied like those of any component.
            Pair(source.Transform, copy.AddComponent<Rectangle>());
        }
        else
        {
            copies[source.Transform] = copy.Transform;
            copy.Transform.CopyPlacement(source.Transform);
        }
        if (parent != null) copy.Transform.Join(parent.Transform);
        // The copy does not get components and children that were destroyed in this frame. If the source itself was destroyed, all its
        // parts are marked too, and the copy is still complete.
        foreach (var c in source.ComponentList)
            if (c is not Transform && c.IsMarked == source.IsMarked) Pair(c, copy.AddCopyOf(c));
        foreach (var child in source.Transform.ChildList)
            if (!child.SceneObject.IsMarkedItself) MakeObjects(child.SceneObject, copy);
        return copy;
    }

    /// <summary>Matches components by their types and order, and children by their names.</summary>
    private void MatchParts(SceneObject from, SceneObject to)
    {
        copies[from] = to;
        var unmatched = to.ComponentList.ToList();
        foreach (var component in from.ComponentList)
        {
            if (unmatched.Find(component.GetType().IsInstanceOfType) is not { } same) continue;
            copies[component] = same;
            unmatched.Remove(same);
        }
        foreach (var child in from.Transform.ChildList)
            if (to.Transform.Find(child.Name) is { } same) MatchParts(child.SceneObject, same.SceneObject);
    }

    private void Pair(Component from, Component to)
    {
        copies[from] = to;
        components.Add((from, to));
    }

    private void RunHooks()
    {
        foreach (var hook in hooks) Guard(hook, static h => h.AfterLoading());
        hooks.Clear();
    }

    private static void Guard(IStoreHooks hook, Action<IStoreHooks> call)
    {
        try { call(hook); }
        catch (Exception e) { EngineConsole.Exception(e, hook as EngineObject); }
    }
}
