using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>Slows the game while a hint plays, and gives back only what it took: a pause that came meanwhile stays.</summary>
internal sealed class SlowMotion
{
    private const float Slow = 0.1f;

    private bool taken;

    /// <summary>How fast game time runs because of this.</summary>
    public float Factor => taken ? Slow : 1;

    public void Begin()
    {
        if (Time.Scale <= 0) return;
        taken = true;
        Time.Scale = Slow;
    }

    public void End()
    {
        if (taken && Time.Scale == Slow) Time.Scale = 1;
        taken = false;
    }
}
