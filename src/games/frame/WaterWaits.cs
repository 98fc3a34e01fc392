using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Pipes;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Gives the child time to take hold of the water again. The water does not run back while the hint hand shows the way, and when it does
/// run back, the narrator encourages the child.
/// </summary>
public sealed class WaterWaits : Script
{
    private const string Encouragement = "W_077";

    private PipeFigure figure = null!;
    private bool wasRetreating;

    protected override void OnWake() => figure = GetComponent<PipeFigure>()!;

    protected override void OnUpdate()
    {
        var water = figure.Current;
        if (Hints.IsShowing) water?.WaitAnew();
        var isRetreating = water is { IsRetreating: true };
        if (isRetreating && !wasRetreating && !Narrator.IsSpeaking) Narrator.SayNext(Encouragement);
        wasRetreating = isRetreating;
    }
}
