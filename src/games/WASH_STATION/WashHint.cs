using Kelvo.Engine;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Pipes;

namespace Kelvo.ToolKit.Games;

/// <summary>Lets the hint hand stroke along the pipe that the water has to take next.</summary>
public sealed class WashHint : Script
{
    protected override void OnStart()
    {
        var figure = GetComponent<PipeFigure>()!;
        Hints.Next(() => figure.WayAhead is { Length: > 0 } way ? Hint.Stroke([.. way.Select(point => (Vector3)point)]) : null);
    }
}
