using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Until the state is left, sends an event each time the object touches another object with a given tag. Only one such action can watch an
/// object at a time.
/// </summary>
public sealed class XQ_TriggerEvent : MachineAction
{
    public OwnerVar sceneObject = new();
    public ReactionType reactionType;

    /// <summary>Without a tag, every object counts.</summary>
    public Var<string> collideTag = new();
    public string? sendEvent;

    private XQ_TriggerEventBehaviour? listener;

    public override void Enter()
    {
        listener = sceneObject.Value?.GetOrAddComponent<XQ_TriggerEventBehaviour>();
        if (listener) listener.WaitForCollision(Machine, sendEvent, reactionType, collideTag.Value);
        else Finish();
    }

    public override void Exit() => listener?.StopWaiting();
}
