using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Drags an object for as long as the state lasts. The graph usually enters the state on "MouseMT/Down" and leaves the state on the release
/// event. The finger keeps holding the object at the point where the finger was when the state was entered.
/// </summary>
public abstract class DragAction : MachineAction
{
    public OwnerVar movementGO = new();
    public string? onMouseUp;

    private Vector2 offset;
    private bool mustSendRelease;

    protected Transform? Dragged { get; private set; }

    /// <summary>When true, a state that begins with no button held sends the release event at once.</summary>
    protected virtual bool ReleasesWithoutPress => false;

    public sealed override void Enter()
    {
        Dragged = movementGO.Value?.Transform;
        // A short tap can already be over in the frame in which the state begins.
        var beginsWithPress = InputMT.GetMouseButton() || InputMT.GetMouseButtonUp();
        mustSendRelease = beginsWithPress || ReleasesWithoutPress;
        if (!Dragged) return;

        // A thing that still bounces, grows or flies comes to its end first. Otherwise its passing size and place would become its rest
        // scale and its home. Then it goes back to where the finger has caught it.
        var caughtAt = Dragged.Position;
        Tweens.Complete(Dragged);
        Grab(Dragged);
        Dragged.Position = caughtAt;
        offset = Finger.Point - (Vector2)GripOf(Dragged);
    }

    public sealed override void Update()
    {
        if (Dragged && InputMT.GetMouseButtonDown(0)) Press(Dragged);
        Tick();
        if (Finger.IsDown) Carry(Finger.Point);
        else if (mustSendRelease)
        {
            mustSendRelease = false;
            if (Dragged) Release(Dragged);
            Send(ReleaseEvent);
        }
    }

    protected virtual string? ReleaseEvent => onMouseUp;

    /// <summary>Prepares a new drag.</summary>
    protected abstract void Grab(Transform dragged);

    /// <summary>The finger keeps its distance from this place during the drag.</summary>
    protected virtual Vector3 GripOf(Transform dragged) => dragged.Position;

    /// <summary>Runs in each frame, whether the object is held or not.</summary>
    protected virtual void Tick() { }

    /// <summary>
    /// Answers a press after the state's first frame. In the first frame Update does not run, so the press that led into the state is
    /// answered only by <see cref="Grab"/>.
    /// </summary>
    protected virtual void Press(Transform dragged) { }
    protected abstract void Hold(Transform dragged, Vector2 wanted);
    protected virtual void Release(Transform dragged) { }

    private void Carry(Vector2 finger)
    {
        mustSendRelease = true;
        if (!Dragged) return;
        Finger.Keep();
        // A piece that is taken while it still glides aside would glide back after the release.
        if (Dragged.GetComponent<JD2_QV_MoveToBySpeed>() is { Enabled: true } glide) glide.End();
        Hold(Dragged, finger - offset);
        Dragged.StopFalling();
    }
}
