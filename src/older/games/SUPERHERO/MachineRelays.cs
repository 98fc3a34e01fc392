using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Games;

/// <summary>Sends an event to the state machine on the same object when a trigger is entered.</summary>
public sealed class QY_TriggerRelay : Script
{
    public string eventToFsm = "";

    /// <summary>
    /// Graphs can read the script's own object here. The event always goes to the script's own object, whatever this field holds.
    /// </summary>
    public SceneObject? gamaObjectFsm;

    protected override void OnStart()
    {
        if (!gamaObjectFsm) gamaObjectFsm = SceneObject;
    }

    private void OnTriggerEnter(Collider other) => StateMachine.Send(SceneObject, eventToFsm);
    private void OnTriggerEnter2D(Collider2D other) => StateMachine.Send(SceneObject, eventToFsm);
}

/// <summary>Sends an event to the state machine on the same object when the message "Finish1" is broadcast.</summary>
public sealed class QY_waitbroadcast1 : Script
{
    private const string Message = "Finish1";

    public string nameEvent = "";

    protected override void OnStart()
    {
        // Tools may search the log for "ADDListener" and "SEND for Listener".
        EngineConsole.Log("ADDListener");
        Messenger.Subscribe(Message, PassOn);
    }

    protected override void OnDestroy() => Messenger.Unsubscribe(Message, PassOn);

    private void PassOn()
    {
        if (GetComponent<StateMachine>() is not { } machine) return;
        EngineConsole.Log("SEND for Listener");
        machine.RaiseEvent(nameEvent);
    }
}
