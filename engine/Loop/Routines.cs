namespace Kelvo.Engine;

/// <summary>All running routines, oldest first.</summary>
internal static class Routines
{
    private static readonly List<Routine> Running = [];
    private static bool changed;

    static Routines() => Statics.OnReset(Running.Clear);

    public static void Add(Routine routine) => Running.Add(routine);
    public static void Changed() => changed = true;

    public static void Poll()
    {
        for (int i = 0, count = Running.Count; i < count; i++) Running[i].Poll();
        if (!changed) return;
        changed = false;
        Running.RemoveAll(static r => r.Done);
    }

    /// <summary>Those that wait for this moment of the frame.</summary>
    public static void Resume(WaitKind moment)
    {
        for (int i = 0, count = Running.Count; i < count; i++)
            if (Running[i].WaitsFor(moment)) Running[i].Advance();
    }
}

/// <summary>Calls after some game seconds, whether or not the object is active then.</summary>
internal static class DelayedCalls
{
    private sealed record Pending(Component Owner, Action Call, string? Method, double Time);

    private static readonly List<Pending> All = [], Due = [];

    static DelayedCalls() => Statics.OnReset(All.Clear);

    public static void Add(Component owner, Action call, string? method, float seconds) =>
        All.Add(new(owner, call, method, Time.Now + seconds));

    public static void Cancel(Component owner, string? method) =>
        All.RemoveAll(p => p.Owner == owner && (method == null || p.Method == method));

    /// <summary>What these calls ask for comes in the next frame at the earliest.</summary>
    public static void Run()
    {
        All.RemoveAll(static p => !p.Owner.Alive);
        foreach (var pending in All)
            if (pending.Time <= Time.Now + Time.Hair && !pending.Owner.Doomed) Due.Add(pending);
        foreach (var due in Due)
        {
            // One of the calls before may have cancelled it.
            if (!All.Remove(due)) continue;
            try { due.Call(); }
            catch (Exception e) { EngineConsole.Exception(e, due.Owner); }
        }
        Due.Clear();
    }
}
