namespace Kelvo.Engine;

/// <summary>Destroys marked things at the end of the frame. A transform is destroyed only together with its object.</summary>
internal static class Destruction
{
    private static readonly List<EngineObject> Marked = [];
    private static readonly List<(EngineObject thing, double time)> Delayed = [];

    static Destruction() => Statics.OnReset(() =>
    {
        Marked.Clear();
        Delayed.Clear();
        Destroyed.Clear();
    });

    /// <summary>
    /// The scene objects that were destroyed in this frame. Their lists of components and children are emptied only at the end of the
    /// frame, because a caller may still be looping over them.
    /// </summary>
    public static List<SceneObject> Destroyed { get; } = [];

    public static void Mark(EngineObject? thing, float delay)
    {
        if (!thing || thing is Transform) return;
        if (delay > 0)
        {
            Delayed.Add((thing, Time.Now + delay));
            return;
        }
        if (Marked.Contains(thing)) return;
        Marked.Add(thing);
        if (thing is SceneObject o) o.MarkForDestruction();
        else thing.IsMarked = true;
    }

    public static void Now(EngineObject? thing)
    {
        if (!thing || thing is Transform) return;
        switch (thing)
        {
            case SceneObject o: o.DestroyTree(); break;
            case Component c: c.SceneObject.DestroyComponent(c); break;
            default: thing.DestroySelf(); break;
        }
    }

    /// <summary>Called at the end of each frame.</summary>
    public static void Run()
    {
        for (var i = 0; i < Delayed.Count; i++)
        {
            if (Delayed[i].time > Time.Now + Time.RoundingError) continue;
            Mark(Delayed[i].thing, 0);
            Delayed.RemoveAt(i);
            i--;
        }
        // An OnDestroy may mark further things. This loop destroys them too.
        for (var i = 0; i < Marked.Count; i++) Now(Marked[i]);
        Marked.Clear();
        var objectsAreGone = Destroyed.Count > 0;
        foreach (var o in Destroyed) o.ClearReferences();
        Destroyed.Clear();
        UnusedAssets.Destroy(objectsAreGone);
    }
}
