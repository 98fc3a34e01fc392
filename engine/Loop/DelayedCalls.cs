namespace Kelvo.Engine;

/// <summary>Makes calls after some game seconds, whether or not the owner's object is active then.</summary>
internal static class DelayedCalls
{
    private sealed record Pending(Component Owner, Action Call, string? Method, double Time);

    private static readonly List<Pending> All = [], Due = [];

    static DelayedCalls() => Statics.OnReset(All.Clear);

    public static void Add(Component owner, Action call, string? method, float seconds) =>
        All.Add(new(owner, call, method, Time.Now + seconds));

    /// <summary>Cancels the owner's calls of one method, or all its calls when <paramref name="method"/> is null.</summary>
    public static void Cancel(Component owner, string? method) =>
        All.RemoveAll(p => p.Owner == owner && (method == null || p.Method == method));

    /// <summary>Makes all calls that are due. A call that they add is made in the next frame at the earliest.</summary>
    public static void Run()
    {
        All.RemoveAll(static p => !p.Owner.Alive);
        foreach (var pending in All)
            if (pending.Time <= Time.Now + Time.RoundingError) Due.Add(pending);
        foreach (var due in Due)
        {
            // An owner that is marked for destruction gets no calls. Its calls stay in the list, because the owner may still survive: it
            // may be marked only because its parent is destroyed, and its object may get another parent before the end of the frame.
            if (due.Owner.IsMarked) continue;
            // An earlier call of this frame may have cancelled this one.
            if (!All.Remove(due)) continue;
            try { due.Call(); }
            catch (Exception e) { EngineConsole.Exception(e, due.Owner); }
        }
        Due.Clear();
    }
}
