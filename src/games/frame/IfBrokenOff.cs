using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Sends an event if the latest press was broken off, for example because the other hand taps something or the window has lost the
/// focus. The graph must not take such a press for a tap, a drop or a shot.
/// </summary>
public sealed class IfBrokenOff : InstantAction
{
    public string? sendEvent;

    protected override void Work()
    {
        if (Finger.IsBrokenOff) Send(sendEvent);
    }
}
