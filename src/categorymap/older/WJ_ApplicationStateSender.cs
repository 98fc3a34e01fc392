using JollyDishes;
using Kelvo.Engine;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Tells all machines of a pause and of its end.</summary>
public sealed class WJ_ApplicationStateSender : Script
{
    public string openEventName = "", closeEventName = "";

    protected override void OnPause(bool paused) => StateMachine.Broadcast(paused ? closeEventName : openEventName);
}
