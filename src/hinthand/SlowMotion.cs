using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>Slows the game while a hint plays. A game that was paused during the hint stays paused afterwards.</summary>
internal sealed class SlowMotion
{
    private const float Slow = 0.1f;

    private bool isSlowed;

    /// <summary>The speed of game time: less than 1 while the game is slowed, and otherwise 1.</summary>
    public float Factor => IsInForce ? Slow : 1;

    private bool IsInForce => isSlowed && Time.Scale == Slow;

    public void Begin()
    {
        if (Time.Scale <= 0) return;
        isSlowed = true;
        Time.Scale = Slow;
    }

    public void End()
    {
        if (IsInForce) Time.Scale = 1;
        isSlowed = false;
    }
}
