namespace Kelvo.Engine;

/// <summary>Marks at once, destroys at the frame's end. A transform is never destroyed alone: it goes with its object.</summary>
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
    /// The objects destroyed in this frame. They keep their components and children until its end, since a caller may be going through
    /// them.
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

    /// <summary>Step "clean-up" of the frame.</summary>
    public static void Run()
    {
        for (var i = 0; i < Delayed.Count; i++)
        {
            if (Delayed[i].time > Time.Now + Time.Epsilon) continue;
            Mark(Delayed[i].thing, 0);
            Delayed.RemoveAt(i);
            i--;
        }
        // Destroy callbacks may mark more, which goes in the same clean-up.
        for (var i = 0; i < Marked.Count; i++) Now(Marked[i]);
        Marked.Clear();
        foreach (var o in Destroyed) o.ClearReferences();
        Destroyed.Clear();
    }
}
