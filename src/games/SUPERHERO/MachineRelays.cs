using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Games;

/// <summary>Tells the machine beside it that a trigger was entered.</summary>
public sealed class QY_TriggerRelay : Script
{
    public string eventToFsm = "";

    /// <summary>
    /// The event does not go there, but always to the machine beside this component. It is filled in for graphs that read it.
    /// </summary>
    public SceneObject? gamaObjectFsm;

    protected override void OnStart()
    {
        if (!gamaObjectFsm) gamaObjectFsm = SceneObject;
    }

    private void OnTriggerEnter(Collider other) => StateMachine.Send(SceneObject, eventToFsm);
    private void OnTriggerEnter2D(Collider2D other) => StateMachine.Send(SceneObject, eventToFsm);
}

/// <summary>Passes the bus message "Finish1" on to the machine beside it.</summary>
public sealed class QY_waitbroadcast1 : Script
{
    private const string Message = "Finish1";

    public string nameEvent = "";

    private bool listening;

    protected override void OnStart()
    {
        EngineConsole.Log("ADDListener");
        Messenger.AddListener(Message, PassOn);
        listening = true;
    }

    protected override void OnDestroy()
    {
        if (listening) Messenger.RemoveListener(Message, PassOn);
    }

    private void PassOn()
    {
        if (GetComponent<StateMachine>() is not { } machine) return;
        EngineConsole.Log("SEND for Listener");
        machine.RaiseEvent(nameEvent);
    }
}
