namespace Kelvo.ToolKit.HintHand;

/// <summary>What the child has seen and done since her last right move.</summary>
internal sealed class Attempt
{
    /// <summary>After this many moves that the hand had to show, one after another, the child relies on the hand.</summary>
    private const int ShownMovesToRely = 3;

    private bool hasSeenWholeHint;
    private int shownMoves;

    /// <summary>The number of hints.</summary>
    public int Hints { get; private set; }

    /// <summary>Whether the child has touched the screen or pressed a key.</summary>
    public bool HasActed { get; private set; }

    /// <summary>Whether the child has tried in vain to do what the hand has shown last.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>
    /// Whether a child who has to choose among similar things gets more time before the hand shows the right one. A child who relies on the
    /// hand does not.
    /// </summary>
    public bool LeavesChoice { get; set; } = true;

    /// <summary>Whether the child relies on the hand, and the hand has not shown the next move yet.</summary>
    public bool AwaitsHand => Hints == 0 && shownMoves >= ShownMovesToRely;

    /// <summary>
    /// Called when a finger lands or a key is pressed. A finger that was down before the last right move does not count.
    /// </summary>
    public void Act()
    {
        HasActed = true;
        HasFailed = hasSeenWholeHint;
    }

    public void SeeHint()
    {
        Hints++;
        hasSeenWholeHint = true;
        HasFailed = false;
    }

    /// <summary>The child did not watch the hint to its end.</summary>
    public void InterruptHint() => hasSeenWholeHint = false;

    public void Succeed()
    {
        shownMoves = Hints == 0 ? 0 : shownMoves + 1;
        LeavesChoice = shownMoves < ShownMovesToRely;
        Hints = 0;
        HasActed = false;
        HasFailed = false;
        hasSeenWholeHint = false;
    }
}
