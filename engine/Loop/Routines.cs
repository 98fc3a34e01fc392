namespace Kelvo.Engine;

/// <summary>Lists all running routines, oldest first.</summary>
internal static class Routines
{
    private static readonly List<Routine> Running = [];

    /// <summary>The list still holds a routine that is done.</summary>
    private static bool someEnded;

    static Routines() => Statics.OnReset(Running.Clear);

    public static void Add(Routine routine) => Running.Add(routine);
    public static void NoteEnd() => someEnded = true;

    /// <summary>Routines that begin meanwhile are asked from the next frame on.</summary>
    public static void Poll()
    {
        for (int i = 0, count = Running.Count; i < count; i++) Running[i].Poll();
        if (!someEnded) return;
        someEnded = false;
        Running.RemoveAll(static r => r.Done);
    }

    /// <summary>Goes on with those that wait for this moment of the frame.</summary>
    public static void Resume(WaitKind moment)
    {
        for (int i = 0, count = Running.Count; i < count; i++)
            if (Running[i].WaitsFor(moment)) Running[i].Advance();
    }
}
