namespace Kelvo.Engine;

/// <summary>Keeps a list of all running routines, the oldest first, and continues them when their waits are over.</summary>
internal static class Routines
{
    private static readonly List<Routine> Running = [];

    /// <summary>True while the list contains a routine that has ended.</summary>
    private static bool someEnded;

    static Routines() => Statics.OnReset(Running.Clear);

    public static void Add(Routine routine) => Running.Add(routine);
    public static void NoteEnd() => someEnded = true;

    /// <summary>Polls all routines. A routine that begins meanwhile is first polled in the next frame.</summary>
    public static void Poll()
    {
        for (int i = 0, count = Running.Count; i < count; i++) Running[i].Poll();
        if (!someEnded) return;
        someEnded = false;
        Running.RemoveAll(static r => r.Done);
    }

    /// <summary>Continues the routines that wait for this moment of the frame.</summary>
    public static void Resume(WaitKind moment)
    {
        for (int i = 0, count = Running.Count; i < count; i++)
            if (Running[i].WaitsFor(moment)) Running[i].Advance(isWaitOver: true);
    }
}
