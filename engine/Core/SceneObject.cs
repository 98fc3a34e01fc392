using System.Collections;
using System.Reflection;

namespace Kelvo.Engine;

/// <summary>A named place in a scene with components; its <see cref="Transform"/> holds placement and hierarchy.</summary>
public sealed partial class SceneObject : EngineObject
{
    /// <summary>The first component is always the transform.</summary>
    private readonly List<Component> components = [];
    private List<Routine>? routines;
    private bool activeSelf = true;

    /// <summary>Creates an active object in the active scene.</summary>
    public SceneObject(string name = "New Object", params Type[] types) : this(name, Scenes.ForNewObjects)
    {
        foreach (var type in types) AddComponent(type);
    }

    private SceneObject(string name, Scene? scene)
    {
        Name = name;
        Transform = new Transform { SceneObject = this };
        components.Add(Transform);
        if (scene == null) return;
        scene.RootList.Add(Transform);
        Scene = scene;
        ActiveInHierarchy = true;
    }

    /// <summary>Creates an object outside all scenes. Its components wake when the object enters a scene.</summary>
    public static SceneObject Dormant(string name) => new(name, scene: null);

    public Transform Transform { get; internal set; }
    public string Tag { get; set; } = "Untagged";

    /// <summary>The layer's number, 0 to 31; see <see cref="Layers"/>.</summary>
    public int Layer { get; set; }

    /// <summary>Null while the object is outside all scenes.</summary>
    [NotCopied] public Scene? Scene { get; internal set; }

    public bool ActiveInHierarchy { get; internal set; }

    public bool ActiveSelf
    {
        get => activeSelf;
        set
        {
            if (activeSelf == value) return;
            activeSelf = value;
            Activation.Refresh(this);
        }
    }

    public void SetActive(bool active) => ActiveSelf = active;

    internal List<Component> ComponentList => components;

    /// <summary>This is false when only a parent was marked for destruction.</summary>
    internal bool IsMarkedItself { get; private set; }

    public T AddComponent<T>() where T : Component => (T)AddComponent(typeof(T));

    /// <summary>Adds a component by its registered name. An unknown name is logged as an error, and the result is null.</summary>
    public Component? AddComponent(string typeName)
    {
        if (TypeRegistry.Component(typeName) is { } type) return AddComponent(type);
        EngineConsole.Error($"No component is called \"{typeName}\"", this);
        return null;
    }

    /// <summary>Adds a component. A <see cref="TouchArea"/> takes its size from the object's mesh.</summary>
    public Component AddComponent(Type type) => Attach(type, static c => (c as TouchArea)?.Fit());

    /// <summary>
    /// Adds a component and calls <paramref name="prepare"/> before the component wakes. Prepare is not called for a transform, nor when
    /// an object may have only one component of this type and already has it. Prepare may give a <see cref="TouchArea"/> its size, so the
    /// area is not fitted to the mesh here.
    /// </summary>
    public T AddComponent<T>(Action<T> prepare) where T : Component => (T)Attach(typeof(T), c => prepare((T)c));

    /// <summary>For files, which write the size of a <see cref="TouchArea"/> themselves or ask for the fitting.</summary>
    internal Component AddUnfitted(Type type) => Attach(type, prepare: null);

    private Component Attach(Type type, Action<Component>? prepare)
    {
        if (type.IsAssignableTo(typeof(Transform))) return ReplaceTransform(type);
        if (type.GetCustomAttribute<OnePerObjectAttribute>() != null && GetComponent(type) is { } present)
        {
            var isBeingReplaced = present.IsMarked && !IsMarked;
            if (!isBeingReplaced) return present;
            // The old component would be gone at the end of the frame, so it makes room for the new one now.
            DestroyNow(present);
        }
        foreach (var need in type.GetCustomAttributes<NeedsAttribute>())
            if (GetComponent(need.Type) == null) AddComponent(need.Type);
        var component = (Component)Activator.CreateInstance(type, nonPublic: true)!;
        component.SceneObject = this;
        component.IsMarked = IsMarked;
        components.Add(component);
        // An old component that goes at the end of this frame changes places with the new one, so that GetComponent finds the new one.
        var old = components.FindIndex(c => c.IsMarked && !IsMarked && type.IsInstanceOfType(c));
        if (old >= 0)
        {
            components[^1] = components[old];
            components[old] = component;
        }
        component.IsBeingPrepared = true;
        prepare?.Invoke(component);
        component.IsBeingPrepared = false;
        Activation.Refresh(component, ActiveInHierarchy);
        return component;
    }

    /// <summary>Replaces a plain transform by a <see cref="Rectangle"/> with the same children and placement.</summary>
    private Transform ReplaceTransform(Type type)
    {
        if (type.IsInstanceOfType(Transform)) return Transform;
        var next = (Transform)Activator.CreateInstance(type, nonPublic: true)!;
        next.SceneObject = this;
        next.TakePlaceOf(Transform);
        components[0] = next;
        Transform = next;
        return next;
    }

    public T? GetComponent<T>() where T : class
    {
        foreach (var c in components)
            if (c is T t) return t;
        return null;
    }

    public Component? GetComponent(Type type)
    {
        foreach (var c in components)
            if (type.IsInstanceOfType(c)) return c;
        return null;
    }

    /// <summary>
    /// Finds a component by its registered name, or else by the name of its class. So a class with <see cref="YieldsNameAttribute"/> is
    /// found by its simple name too, unless the object also has a component of the other class.
    /// </summary>
    public Component? GetComponent(string typeName)
    {
        var registered = TypeRegistry.Component(typeName) is { } type ? GetComponent(type) : null;
        return registered ?? components.Find(c => c.GetType().Name == typeName);
    }

    public T[] GetComponents<T>() where T : class => [.. components.OfType<T>()];

    /// <summary>A component that will be destroyed at the end of the frame does not count, unless its whole object will be.</summary>
    public T GetOrAddComponent<T>() where T : Component
    {
        foreach (var c in components)
            if (c is T present && c.IsMarked == IsMarked) return present;
        return AddComponent<T>();
    }

    /// <summary>The search begins with the object itself and goes depth first.</summary>
    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy) return null;
        if (GetComponent<T>() is { } own) return own;
        foreach (var child in Transform.ChildList)
            if (child.SceneObject.GetComponentInChildren<T>(includeInactive) is { } found) return found;
        return null;
    }

    public T[] GetComponentsInChildren<T>(bool includeInactive = false) where T : class
    {
        List<T> found = [];
        CollectComponents(found, includeInactive);
        return [.. found];
    }

    internal void CollectComponents<T>(List<T> into, bool includeInactive) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy) return;
        foreach (var c in components)
            if (c is T t) into.Add(t);
        foreach (var child in Transform.ChildList) child.SceneObject.CollectComponents(into, includeInactive);
    }

    /// <summary>The search begins with the object itself and goes upwards.</summary>
    public T? GetComponentInParents<T>(bool includeInactive = false) where T : class
    {
        for (var t = Transform; t != null; t = t.Parent)
        {
            if (!includeInactive && !t.SceneObject.ActiveInHierarchy) continue;
            if (t.SceneObject.GetComponent<T>() is { } found) return found;
        }
        return null;
    }

    /// <summary>Calls the method on all components that have a method of that name, even on disabled ones.</summary>
    public void SendMessage(string method, object? argument = null)
    {
        if (IsMarked) return;
        for (var i = 0; i < components.Count; i++)
        {
            var c = components[i];
            if (c.IsMarked) continue;
            try { Messages.Call(c, method, argument); }
            catch (Exception e) { EngineConsole.Exception(e, c); }
        }
    }

    /// <summary>Runs the routine up to its first wait, and lets it go on in later frames.</summary>
    public Routine? StartRoutine(IEnumerator steps, Component? owner = null)
    {
        if (!ActiveInHierarchy || !Alive)
        {
            EngineConsole.Warning($"A routine cannot start on the inactive object {Name}", this);
            return null;
        }
        var routine = new Routine(this, owner, steps);
        routines ??= [];
        routines.Add(routine);
        routine.Begin();
        return routine;
    }

    public void StopRoutines()
    {
        if (routines == null) return;
        foreach (var routine in routines.ToArray()) routine.Stop();
    }

    internal void Forget(Routine routine) => routines?.Remove(routine);

    /// <summary>Marks the object and all its descendants for destruction.</summary>
    internal void MarkForDestruction()
    {
        IsMarkedItself = true;
        RefreshMark();
    }

    /// <summary>Must be called after a change of parent: a child that leaves a marked parent is no longer marked, and survives.</summary>
    internal void RefreshMark()
    {
        var marked = IsMarkedItself || Transform.Parent is { SceneObject.IsMarked: true };
        if (marked == IsMarked) return;
        IsMarked = marked;
        foreach (var c in components) c.IsMarked = marked;
        foreach (var child in Transform.ChildList) child.SceneObject.RefreshMark();
    }

    internal void DestroyComponent(Component component)
    {
        if (!component.Alive) return;
        Activation.Refresh(component, objectActive: false);
        if (component.Woken) Activation.Guard(component, static c => c.CallDestroy());
        components.Remove(component);
        component.StopAllRoutines();
        component.DestroySelf();
    }

    /// <summary>Every OnDisable in the tree is called before the first OnDestroy.</summary>
    internal void DestroyTree()
    {
        if (!Alive) return;
        MarkForDestruction();
        Activation.Deactivate(this);
        List<SceneObject> tree = [];
        Collect(tree);
        foreach (var o in tree)
            for (var i = 0; i < o.components.Count; i++)
                if (o.components[i] is { Woken: true, Alive: true } c) Activation.Guard(c, static c => c.CallDestroy());
        Transform.Leave();
        foreach (var o in tree)
        {
            o.StopRoutines();
            foreach (var c in o.components) c.DestroySelf();
            o.Scene = null;
            o.DestroySelf();
        }
        // At the end of the frame, ClearReferences is called on these objects.
        Destruction.Destroyed.AddRange(tree);
    }

    /// <summary>Code that still holds one destroyed object must not keep all objects around it in memory.</summary>
    internal void ClearReferences()
    {
        // The transform stays at index 0.
        components.RemoveRange(1, components.Count - 1);
        Transform.ChildList.Clear();
    }

    internal void Collect(List<SceneObject> into)
    {
        into.Add(this);
        foreach (var child in Transform.ChildList) child.SceneObject.Collect(into);
    }
}
