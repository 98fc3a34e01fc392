namespace Kelvo.Engine;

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

    /// <summary>These calls may ask for others, which come in the next frame at the earliest.</summary>
    public static void Run()
    {
        All.RemoveAll(static p => !p.Owner.Alive);
        foreach (var pending in All)
            if (pending.Time <= Time.Now + Time.Epsilon && !pending.Owner.IsMarked) Due.Add(pending);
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
