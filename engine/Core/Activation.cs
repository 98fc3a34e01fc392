namespace Kelvo.Engine;

/// <summary>Calls OnWake, OnEnable and OnDisable when objects or components are switched on and off.</summary>
internal static class Activation
{
    /// <summary>The game sets this to fill fields of a script before the script wakes.</summary>
    public static Action<Component>? Inject;

    static Activation() => Statics.OnReset(() => Inject = null);

    /// <summary>Must be called after an object's <see cref="SceneObject.ActiveSelf"/> or its parent has changed.</summary>
    public static void Refresh(SceneObject o)
    {
        var isParentActive = o.Transform.Parent?.SceneObject.ActiveInHierarchy ?? true;
        var active = o.Scene != null && o.ActiveSelf && isParentActive;
        if (active == o.ActiveInHierarchy) return;
        if (active) Activate([o]);
        else Deactivate(o);
    }

    /// <summary>Activates whole trees. The engine's own components wake before all scripts, and parents before their children.</summary>
    public static void Activate(IReadOnlyList<SceneObject> roots)
    {
        List<SceneObject> tree = [];
        foreach (var root in roots) MarkActive(root, tree);
        // When a component wakes, it may already use what the fields of the others refer to.
        ResolveReferences(tree);
        RefreshAll(tree, scripts: false);
        RefreshAll(tree, scripts: true);
    }

    public static void Deactivate(SceneObject root)
    {
        List<SceneObject> tree = [];
        MarkInactive(root, tree);
        foreach (var o in tree)
        {
            for (var i = 0; i < o.ComponentList.Count; i++) Refresh(o.ComponentList[i], o.ActiveInHierarchy);
            // An OnDisable may have activated the object again. The object's routines then go on.
            if (!o.ActiveInHierarchy) o.StopRoutines();
        }
    }

    public static void Refresh(Component c, bool objectActive)
    {
        if (objectActive && MayWake(c))
        {
            c.Woken = true;
            if (c is Script) Guard(c, static c => Inject?.Invoke(c));
            Guard(c, static c => c.CallWake());
            // OnWake may have deactivated or destroyed the object.
            objectActive = c.Alive && c.SceneObject.ActiveInHierarchy;
        }
        var run = objectActive && MayRun(c);
        if (run == c.Running) return;
        c.Running = run;
        if (run)
        {
            Updates.Enter(c);
            Guard(c, static c => c.CallEnable());
        }
        else
        {
            Updates.Leave(c);
            Guard(c, static c => c.CallDisable());
        }
    }

    /// <summary>An exception in one callback is logged and stops nothing else.</summary>
    public static void Guard(Component c, Action<Component> call)
    {
        try { call(c); }
        catch (Exception e) { EngineConsole.Exception(e, c); }
    }

    /// <summary>
    /// On a destroyed object, no component wakes any more. On the object's children, components still wake until the end of the frame.
    /// </summary>
    private static bool MayWake(Component c) => !c.Woken && !c.IsBeingPrepared && c.Alive && !c.SceneObject.IsMarkedItself;

    /// <summary>A component that will be destroyed at the end of the frame may go on running, but may not start to run.</summary>
    private static bool MayRun(Component c) => c.Woken && c.Alive && c.Enabled && (c.Running || !c.IsMarked);

    private static void ResolveReferences(List<SceneObject> tree)
    {
        foreach (var o in tree)
            for (var i = 0; i < o.ComponentList.Count; i++)
                if (o.ComponentList[i] is { LateReferences: not null } c) LateReference.ResolveAll(c);
    }

    private static void RefreshAll(List<SceneObject> tree, bool scripts)
    {
        foreach (var o in tree)
            for (var i = 0; i < o.ComponentList.Count; i++)
            {
                var c = o.ComponentList[i];
                var isScript = c is Script;
                if (isScript == scripts) Refresh(c, o.ActiveInHierarchy);
            }
    }

    private static void MarkActive(SceneObject o, List<SceneObject> tree)
    {
        if (!o.ActiveSelf || o.Scene == null) return;
        o.ActiveInHierarchy = true;
        tree.Add(o);
        foreach (var child in o.Transform.ChildList) MarkActive(child.SceneObject, tree);
    }

    private static void MarkInactive(SceneObject o, List<SceneObject> tree)
    {
        if (!o.ActiveInHierarchy) return;
        o.ActiveInHierarchy = false;
        tree.Add(o);
        foreach (var child in o.Transform.ChildList) MarkInactive(child.SceneObject, tree);
    }
}
