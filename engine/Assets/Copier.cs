namespace Kelvo.Engine;

/// <summary>Records, components and assets may have these; loader and copier call them.</summary>
public interface IStoreHooks
{
    /// <summary>It is called before the fields are copied or written.</summary>
    void BeforeStoring();

    /// <summary>
    /// It is called each time that fields were read or copied: also on templates, which never wake, and again when a scene changes some.
    /// </summary>
    void AfterLoading();
}

/// <summary>Copies authored values deeply; references into what is copied point into the copy, all others are shared.</summary>
internal sealed class Copier
{
    private readonly Dictionary<object, object> copies = new(ReferenceEqualityComparer.Instance);
    private readonly List<(Component from, Component to)> components = [];
    private readonly List<IStoreHooks> hooks = [];

    /// <summary>The copy wakes when it is taken into a scene.</summary>
    public SceneObject Tree(SceneObject source)
    {
        var copy = MakeObjects(source, null);
        foreach (var (from, to) in components)
        {
            Fields(from, to);
            to.References = from.References;
        }
        RunHooks();
        return copy;
    }

    /// <summary>The copy of an object or component of the tree.</summary>
    public T CopyOf<T>(T source) where T : class => (T)copies[source];

    /// <summary>Copies an asset, which is otherwise shared: by its copy constructor, or else field by field.</summary>
    public T Asset<T>(T source) where T : EngineObject
    {
        if (source.GetType().GetConstructor([source.GetType()]) is { } own) return (T)own.Invoke([source]);
        var copy = (T)Activator.CreateInstance(source.GetType(), nonPublic: true)!;
        copies[source] = copy;
        Fields(source, copy);
        RunHooks();
        return copy;
    }

    public void Settings(Component from, Component to)
    {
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
        if (!settingsOnly) type.Copy(from, to, this);
        else
            foreach (var field in type.Fields)
                if (field.IsSetting) field.Copy(from, to, this);
    }

    public object Follow(EngineObject reference) => copies.GetValueOrDefault(reference, reference);
    public object? Known(object value) => copies.GetValueOrDefault(value);
    public void Remember(object value, object copy) => copies[value] = copy;

    /// <summary>Makes all objects and components before any value is copied, so that references find them.</summary>
    private SceneObject MakeObjects(SceneObject source, SceneObject? parent)
    {
        var copy = SceneObject.Dormant(source.Name);
        copy.Tag = source.Tag;
        copy.Layer = source.Layer;
        copy.ActiveSelf = source.ActiveSelf;
        copies[source] = copy;
        if (source.Transform is Rectangle)
        {
            // A rectangle takes the place of the plain transform and is copied like any component.
            Pair(source.Transform, copy.AddComponent<Rectangle>());
        }
        else
        {
            copies[source.Transform] = copy.Transform;
            copy.Transform.CopyPlacement(source.Transform);
        }
        if (parent != null) copy.Transform.Join(parent.Transform);
        foreach (var c in source.ComponentList)
            if (c is not Transform && !c.IsMarked) Pair(c, copy.AddCopyOf(c));
        foreach (var child in source.Transform.ChildList)
            if (!child.SceneObject.IsMarked) MakeObjects(child.SceneObject, copy);
        return copy;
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
