using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Drags an object for as long as the state lasts. The graph decides what is grabbed, as a rule on "MouseMT/Down",
/// and leaves the state on the release event; the point that was under the finger on entering stays under it.
/// </summary>
public abstract class DragAction : MachineAction
{
    private const float RestingRadius = 30;

    public OwnerVar movementGO = new();
    public string? onMouseUp;

    private Vector2 offset, grabbedAt;

    /// <summary>The release event is still to be sent.</summary>
    private bool holding;

    /// <summary>The finger has moved away from where it grabbed the thing, so it carries the thing and does not just rest on it.</summary>
    private bool travelling;

    protected Transform? Dragged { get; private set; }

    /// <summary>When true, a state that begins with no button held sends the release event at once.</summary>
    protected virtual bool ReleasesWithoutPress => false;

    public sealed override void Enter()
    {
        Dragged = movementGO.Value?.Transform;
        // A press of another button, or one that ends in this very frame, needs the release event too, or the thing would stay in the air.
        holding = ReleasesWithoutPress || InputMT.GetMouseButton() || InputMT.GetMouseButtonUp();
        grabbedAt = Finger.Point;
        travelling = false;
        if (Dragged) offset = grabbedAt - (Vector2)Grab(Dragged);
    }

    public sealed override void Update()
    {
        if (Dragged && InputMT.GetMouseButtonDown(0)) Press(Dragged);
        Tick();
        if (InputMT.GetMouseButton(0)) Follow(Finger.Point);
        else if (holding)
        {
            holding = false;
            travelling = false;
            if (Dragged) Release(Dragged);
            Send(ReleaseEvent);
        }
    }

    protected virtual string? ReleaseEvent => onMouseUp;

    /// <summary>Gives the place that the grab is measured from.</summary>
    protected abstract Vector3 Grab(Transform dragged);

    /// <summary>Runs in each frame, whether the thing is held or not.</summary>
    protected virtual void Tick() { }

    /// <summary>Answers a new press while the state lasts.</summary>
    protected virtual void Press(Transform dragged) { }
    protected abstract void Hold(Transform dragged, Vector2 wanted);
    protected virtual void Release(Transform dragged) { }

    private void Follow(Vector2 finger)
    {
        holding = true;
        if (Vector2.Distance(finger, grabbedAt) > RestingRadius) travelling = true;
        // A touch by the child's other hand does not take the thing away from a finger that carries it, only from one that rests.
        if (travelling) InputMT.KeepFinger();
        if (Dragged) Hold(Dragged, finger - offset);
    }
}
