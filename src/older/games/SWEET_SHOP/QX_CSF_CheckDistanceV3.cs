using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Sends the event of every entry whose point is less than <see cref="range"/> away from <see cref="value"/>.</summary>
public sealed class QX_CSF_CheckDistanceV3 : RepeatableAction
{
    public Var<Vector2> value = new();
    public SendEvent[] events = [];
    public Var<float> range = 100f;

    protected override void Work()
    {
        foreach (var entry in events)
            if (Vector2.Distance(value.Value, entry.value.Value) < range.Value) Send(entry.eventTarget, entry.fsmEvent);
    }

    public sealed class SendEvent
    {
        public EventTarget eventTarget = new();
        public string? fsmEvent;
        public Var<Vector2> value = new();
    }
}
