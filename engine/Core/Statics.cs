namespace Kelvo.Engine;

/// <summary>Classes with static state register its reset here, so that a test can reset all of them with one call.</summary>
public static class Statics
{
    private static readonly List<Action> Resets = [];

    public static void OnReset(Action reset)
    {
        lock (Resets) Resets.Add(reset);
    }

    /// <summary>Runs the initialisation now, and again at each reset.</summary>
    public static void Begin(Action initialise)
    {
        initialise();
        OnReset(initialise);
    }

    public static void ResetAll()
    {
        Action[] all;
        lock (Resets) all = [.. Resets];
        foreach (var reset in all) reset();
    }
}
