using Kelvo.Engine;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Tells all state machines when the game is paused and when it goes on.</summary>
public sealed class WJ_ApplicationStateSender : Script
{
    public string openEventName = "", closeEventName = "";

    protected override void OnPause(bool paused) => StateMachine.Broadcast(paused ? closeEventName : openEventName);
}
