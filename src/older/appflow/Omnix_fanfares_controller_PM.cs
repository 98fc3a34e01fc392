using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>Sets up and starts an object's celebration. At its end, the celebration sends the event.</summary>
[AlsoNamed("Omnix_fanfares_controller_Action")]
public sealed class Omnix_fanfares_controller_PM : InstantAction
{
    public Omnix_fanfares_Data? fanfaresOptions;
    public OwnerVar goHasFanContScript = new(), conteinerForFanfares = new();
    public Var<bool> createFanContScript = false, randomFanfares = false, waitEnd = false;
    public EventTarget goFsmFinishEvent = new();
    public string? finishEvent;

    /// <summary>The state machine that gets the event: the action's own, unless the target names another object or machine.</summary>
    private StateMachine? Listener
    {
        get
        {
            var target = goFsmFinishEvent.Object;
            var machineName = goFsmFinishEvent.Machine;
            if (target.IsOwner && machineName == null) return Machine;
            var holder = target.IsOwner ? Owner : target.Value;
            return StateMachine.On(holder, machineName);
        }
    }

    protected override void Work()
    {
        var fanCont = goHasFanContScript.Get<Omnix_fanfares_controller>();
        if (!fanCont && createFanContScript.Value) fanCont = goHasFanContScript.Value?.AddComponent<Omnix_fanfares_controller>();
        if (!fanCont)
        {
            Log.Warning("Don't have script \"Omnix_fanfares_controller\"");
            return;
        }
        if (fanfaresOptions) fanCont.fanfaresOptions = fanfaresOptions;
        // Without options there is no celebration, but PlayFanfare still sends the event.
        if (!fanCont.fanfaresOptions) Log.Warning("The asset with the fanfare options is missing");
        // An option that is already on in the celebration stays on, even if it is off in this action.
        if (waitEnd.Value) fanCont.waitEnd = true;
        if (randomFanfares.Value) fanCont.randomFanfares = true;
        fanCont.parent = conteinerForFanfares.Value?.Transform;
        fanCont.fsm = Listener;
        fanCont.eventName = finishEvent;
        fanCont.PlayFanfare();
    }
}
