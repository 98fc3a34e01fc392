namespace Kelvo.Engine;

/// <summary>Class-wide state registers its reset here, so that tests start from nothing with one call.</summary>
public static class Statics
{
    private static readonly List<Action> Resets = [];

    public static void OnReset(Action reset)
    {
        lock (Resets) Resets.Add(reset);
    }

    /// <summary>Runs the initialisation now, and again at each reset.</summary>
    public static void Begin(Action begin)
    {
        begin();
        OnReset(begin);
    }

    public static void ResetAll()
    {
        Action[] all;
        lock (Resets) all = [.. Resets];
        foreach (var reset in all) reset();
    }
}
