using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Games;

// Old scenes refer to the action by this namespace.
namespace Orsen.HelicopterGame.Utils;

/// <summary>
/// Zooms the camera to one size while a finger is held, and to another size while no finger is held. The action does not finish.
/// </summary>
[AlsoNamed("ZoomWhileHeld")]
public sealed class YJ_LerpCameraSizeAction : MachineAction
{
    private const float ReturnFactor = 5;

    /// <summary>
    /// The size while a finger is held, and the size otherwise. Without a value, it is the size that the camera had before it was zoomed
    /// here.
    /// </summary>
    public Var<float> movementCameraSize = new(), idleCameraSize = new();
    public Var<float> lerpSpeed = 0f;

    /// <summary>While this is off, a held finger does not count.</summary>
    public Var<bool> canMove = true;

    /// <summary>
    /// When set, the camera always zooms to <see cref="movementCameraSize"/>, and faster and faster. After <see cref="duration"/> seconds,
    /// its size changes by one unit in each frame, after twice the time by two units, and so on.
    /// </summary>
    public Var<bool> byTime = false;
    public Var<float> duration = 0f;

    private Camera? view;
    private double began;

    public override void Enter()
    {
        began = Time.Now;
        view = Camera.Main;
    }

    public override void Update()
    {
        if (!view) return;
        // A state can be left while the view is still zoomed. The next state must not take that size for the camera's own. But if the
        // window has changed its shape, the camera has a new size of its own.
        var memory = view.Remembered<Size>();
        var ownSize = memory.Before(view.Size);
        var isHeld = canMove.Value && InputMT.GetMouseButton();
        var wanted = byTime.Value || isHeld ? movementCameraSize : idleCameraSize;
        var size = Mathf.MoveTowards(view.Size, wanted.Or(ownSize), Step(isHeld));
        memory.Replace(view.Size, size);
        view.Size = size;
    }

    private float Step(bool isHeld)
    {
        if (byTime.Value) return Flight.GrowingStep(began, duration.Value);
        return Time.StepAt(isHeld ? lerpSpeed.Value : lerpSpeed.Value * ReturnFactor);
    }

    private sealed class Size : OwnNumber;
}
