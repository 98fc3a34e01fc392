namespace Kelvo.Engine;

/// <summary>Runs wake, enable and disable whenever "switched on and object active" changes.</summary>
internal static class Activation
{
    /// <summary>Fills marked fields of a component before it wakes.</summary>
    public static Action<Component>? Inject;

    static Activation() => Statics.OnReset(() => Inject = null);

    /// <summary>Call it after a change of an object's own switch or its parent.</summary>
    public static void Refresh(SceneObject o)
    {
        var isParentActive = o.Transform.Parent?.SceneObject.ActiveInHierarchy ?? true;
        var active = o.Scene != null && o.ActiveSelf && isParentActive;
        if (active == o.ActiveInHierarchy) return;
        if (active) Activate([o]);
        else Deactivate(o);
    }

    /// <summary>Wakes whole trees at once: first all of the engine's own components, then each script in turn, parents first.</summary>
    public static void Activate(IReadOnlyList<SceneObject> roots)
    {
        List<SceneObject> tree = [];
        foreach (var root in roots) MarkActive(root, tree);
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
            // A disable callback may have activated the object again.
            if (!o.ActiveInHierarchy) o.StopRoutines();
        }
    }

    public static void Refresh(Component c, bool objectActive)
    {
        // Below a marked parent an object still wakes: it survives if it leaves that parent, and nothing would wake it then.
        if (objectActive && !c.Woken && c.Alive && !c.SceneObject.IsMarkedItself)
        {
            c.Woken = true;
            if (c.References != null) LateReference.ResolveAll(c);
            if (c is Script) Guard(c, static c => Inject?.Invoke(c));
            Guard(c, static c => c.CallWake());
            // Waking may have hidden or destroyed the object.
            objectActive = c.Alive && c.SceneObject.ActiveInHierarchy;
        }
        // A component that is marked for destruction may go on running, but not begin to.
        var mayRun = c.Running || !c.IsMarked;
        var run = mayRun && objectActive && c.Enabled && c.Alive && c.Woken;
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
