using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Sends an event at once or after a delay, then finishes. A delayed event is sent even if the machine has left the state by then.
/// </summary>
public abstract class SendAction : MachineAction
{
    private const float ShortestDelay = 0.001f;

    public string? sendEvent;
    public Var<float> delay = 0f;

    /// <summary>Keeps the action active after a delayed event has been sent. The event is still sent only once.</summary>
    public bool everyFrame;

    /// <summary>The events to all targets have the same delay, so the last one tells when all of them have been sent.</summary>
    private DelayedEvent? lastDelayed;

    protected abstract IEnumerable<EventTarget> Targets { get; }

    /// <summary>Whether the action also stays active after an event that went out at once.</summary>
    protected virtual bool StaysAfterSendingNow => false;

    public override void Enter()
    {
        lastDelayed = null;
        if (delay.Value < ShortestDelay)
        {
            SendNow();
            if (!StaysAfterSendingNow) Finish();
            return;
        }
        foreach (var target in Targets) lastDelayed = SendLater(target, sendEvent, delay.Value);
        var hasNoTargets = lastDelayed == null;
        if (hasNoTargets) Finish();
    }

    public override void Update()
    {
        if (!everyFrame && lastDelayed is { WasSent: true }) Finish();
    }

    protected virtual void SendNow()
    {
        foreach (var target in Targets) Send(target, sendEvent);
    }
}

/// <summary>Sends an event to the own machine, to another object's machine or to all machines, at once or after a delay.</summary>
public sealed class SendEvent : SendAction
{
    public EventTarget eventTarget = new();

    protected override IEnumerable<EventTarget> Targets => [eventTarget];

    /// <summary>Here <c>everyFrame</c> also counts for an event without a delay, for old scenes.</summary>
    protected override bool StaysAfterSendingNow => everyFrame;
}

/// <summary>Sends an event to several targets, at once or after a delay.</summary>
[AlsoNamed("SendToMany", "SendEventToManyGOs")]
public sealed class WJ_SendEventToManyGOs : SendAction
{
    public List<EventTarget> eventTarget = [];

    protected override IEnumerable<EventTarget> Targets => eventTarget;
}
