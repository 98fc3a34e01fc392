using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

public enum ReactionType { CollisionEnter, CollisionEnter2D, TrigerEnter, TrigerEnter2D }

/// <summary>Sends the event of an <see cref="XQ_TriggerEvent"/> to the action's state machine when its object is touched.</summary>
public sealed class XQ_TriggerEventBehaviour : Script
{
    private (StateMachine? machine, string? sendEvent, ReactionType kind, string tag) wanted;

    /// <summary>The contact that may have led to the state that waits now. It must not count again.</summary>
    private (Component? other, int frame) past;

    [NotCopied] public bool isWaiting { get; private set; }

    public void WaitForCollision(StateMachine? machine, string? sendEvent, ReactionType reactionType, string collideTag)
    {
        wanted = (machine, sendEvent, reactionType, collideTag);
        past = SceneObject.Remembered<LatestContact>().Value;
        isWaiting = true;
    }

    public void StopWaiting() => isWaiting = false;

    // The engine calls these four methods by their names.
    private void OnCollisionEnter(Collider other) => Hear(ReactionType.CollisionEnter, other);
    private void OnCollisionEnter2D(Collider2D other) => Hear(ReactionType.CollisionEnter2D, other);
    private void OnTriggerEnter(Collider other) => Hear(ReactionType.TrigerEnter, other);
    private void OnTriggerEnter2D(Collider2D other) => Hear(ReactionType.TrigerEnter2D, other);

    private void Hear(ReactionType kind, Component other)
    {
        var contact = (other, Time.FrameCount);
        if (!isWaiting || kind != wanted.kind || other.SceneObject.Tag != wanted.tag || contact == past) return;
        SceneObject.Remembered<LatestContact>().Value = contact;
        wanted.machine?.RaiseEvent(wanted.sendEvent);
    }

    /// <summary>The last contact for which any listener on the object has sent its event.</summary>
    private sealed class LatestContact
    {
        public (Component? other, int frame) Value;
    }
}
