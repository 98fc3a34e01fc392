using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Sends an event to a target and, when there is no delay, also to the target's parent or to one of the target's children.
/// </summary>
[AlsoNamed("CustomSendEvent")]
public sealed class WJ_CustomSendEvent : SendAction
{
    public EventTarget eventTarget = new();
    public Var<bool> SendToParent = false;
    public Var<int> SendToChildNum = -1;

    /// <summary>A child's name or a path.</summary>
    public Var<string> SendToChildName = "";

    protected override IEnumerable<EventTarget> Targets => [eventTarget];

    protected override void SendNow()
    {
        StateMachine.Send(ExtraReceiver(eventTarget.Object.Value), sendEvent);
        base.SendNow();
    }

    private SceneObject? ExtraReceiver(SceneObject? target)
    {
        var hasNumber = SendToChildNum.Or(-1) >= 0;
        var hasName = !string.IsNullOrEmpty(SendToChildName.Value);
        switch (SendToParent.Value, hasNumber, hasName)
        {
            case (false, false, false): return null;
            case (true, false, false): return target?.Transform.Parent?.SceneObject;
            case (false, true, false): return Children.At(target, SendToChildNum.Value);
            case (false, false, true): return target?.Transform.Find(SendToChildName.Value)?.SceneObject;
        }
        Log.Warning("Chose SendToParent or SendToChildNum or SendToChildName");
        return null;
    }
}

/// <summary>Sends an event to the first machine of each object in an array.</summary>
public sealed class QX_SendEventToGoInArray : InstantAction
{
    public ArrayVar<SceneObject?> arrays = new();
    public string? fsmEvent;

    protected override void Work()
    {
        // A receiver may change the array during the loop, so the loop runs over a copy.
        foreach (var target in arrays.Items.ToArray()) StateMachine.Send(target, fsmEvent);
    }
}
