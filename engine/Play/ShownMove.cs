namespace Kelvo.Engine;

/// <summary>
/// The last move that a hand in the game has shown to the player. Each hand reports here where its finger is, and a script can then make
/// the same move at the same place on the screen.
/// </summary>
public static class ShownMove
{
    private static readonly List<Vector2> Way = [];
    private static Vector2[]? shown;

    static ShownMove() => Statics.OnReset(Forget);

    /// <summary>Whether a hand has shown a move to the end that no script has made yet.</summary>
    internal static bool IsNew => shown != null;

    /// <summary>The finger touches the screen.</summary>
    public static void Begin(SceneObject hand)
    {
        Way.Clear();
        GoOn(hand);
    }

    /// <summary>The finger is still down. A hand calls this in every frame, so that the way is also known in time.</summary>
    public static void GoOn(SceneObject hand)
    {
        if (Game.Scripted) Way.Add(Pixels.Of(hand, hand.Transform.Position));
    }

    /// <summary>The hand has shown the whole move, and is gone.</summary>
    public static void End()
    {
        if (Way.Count > 0) shown = [.. Way];
        Way.Clear();
    }

    /// <summary>Returns the place of the finger in each frame of the move. After that, the move is no longer new.</summary>
    internal static Vector2[] Take()
    {
        var way = shown ?? [];
        Forget();
        return way;
    }

    private static void Forget()
    {
        Way.Clear();
        shown = null;
    }
}
