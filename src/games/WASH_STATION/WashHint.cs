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
        Hints.Next(() =>
        {
            // The way would begin at a place that the water has left before the child can touch it.
            if (figure.Current is { IsRetreating: true }) return null;
            var way = figure.WayAhead.Select(point => (Vector3)point).ToArray();
            return way.Length > 0 ? Hint.Stroke(way) : null;
        });
    }
}
