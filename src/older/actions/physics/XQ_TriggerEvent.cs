using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Until the state is left, sends an event each time the object touches another object with a given tag.</summary>
public sealed class XQ_TriggerEvent : MachineAction
{
    public OwnerVar sceneObject = new();
    public ReactionType reactionType;
    public Var<string> collideTag = new();
    public string? sendEvent;

    private XQ_TriggerEventBehaviour? listener;

    public override void Enter()
    {
        listener = sceneObject.Value is { } watched ? FreeListener(watched) : null;
        if (listener) listener.WaitForCollision(Machine, sendEvent, reactionType, collideTag.Value);
        else Finish();
    }

    public override void Exit() => listener?.StopWaiting();

    /// <summary>A listener waits for one kind of contact, so several actions that watch the same object need one each.</summary>
    private static XQ_TriggerEventBehaviour FreeListener(SceneObject watched)
    {
        var listeners = watched.GetComponents<XQ_TriggerEventBehaviour>();
        return Array.Find(listeners, listener => !listener.isWaiting) ?? watched.AddComponent<XQ_TriggerEventBehaviour>();
    }
}
