using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Pipes;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Helps a child who lets go of the water halfway. The hint hand soon shows the rest of the way, and the water waits for as long as the
/// hand is there. When the water runs back after all, the narrator encourages the child.
/// </summary>
public sealed class WaterWaits : Script
{
    private const string Encouragement = "W_077";
    private const float SecondsToHint = 4;

    private PipeFigure figure = null!;
    private bool wasRetreating;

    /// <summary>The time for which nobody has held the water halfway.</summary>
    private float alone;

    protected override void OnWake() => figure = GetComponent<PipeFigure>()!;

    protected override void OnUpdate()
    {
        if (figure.Current is not { IsHalfway: true, IsHeld: false } water)
        {
            alone = 0;
            wasRetreating = false;
            return;
        }
        var before = alone;
        alone += Time.Delta;
        if (before < SecondsToHint && alone >= SecondsToHint) Hints.ShowNow();
        if (Hints.IsShowing) water.WaitAnew();
        if (water.IsRetreating && !wasRetreating && !Narrator.IsSpeaking) Narrator.SayNext(Encouragement);
        wasRetreating = water.IsRetreating;
    }
}
