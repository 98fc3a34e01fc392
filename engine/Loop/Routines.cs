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
    private static readonly List<(Component owner, Action call, string? method, double time)> Pending = [];

    static DelayedCalls() => Statics.OnReset(Pending.Clear);

    public static void Add(Component owner, Action call, string? method, float seconds) =>
        Pending.Add((owner, call, method, Time.Now + seconds));

    public static void Cancel(Component owner, string? method) =>
        Pending.RemoveAll(p => p.owner == owner && (method == null || p.method == method));

    public static void Run()
    {
        for (var i = 0; i < Pending.Count; i++)
        {
            var (owner, call, _, time) = Pending[i];
            if (!owner || owner.Doomed)
            {
                Pending.RemoveAt(i--);
                continue;
            }
            if (time > Time.Now + 1e-6) continue;
            Pending.RemoveAt(i--);
            try { call(); }
            catch (Exception e) { EngineConsole.Exception(e, owner); }
            i = Math.Min(i, Pending.Count - 1);
        }
    }
}
