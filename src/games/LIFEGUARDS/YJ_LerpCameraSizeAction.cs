using Kelvo.Engine;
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
    /// The size while a finger is held, and the size otherwise. Without a value, it is the size that the camera had before a finger zoomed
    /// it.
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
    private Sizes sizes = new();
    private double began;

    public override void Enter()
    {
        began = Time.Now;
        view = Camera.Main;
        if (!view) return;
        sizes = view.Remembered<Sizes>();
        // A state can be left while the view is still zoomed. The next state must not take that size for the camera's own.
        if (view.Size != sizes.Zoomed) sizes.Own = view.Size;
    }

    public override void Update()
    {
        if (!view) return;
        if (byTime.Value)
        {
            Resize(view, movementCameraSize, Flight.GrowingStep(began, duration.Value));
            return;
        }
        if (canMove.Value && InputMT.GetMouseButton()) Resize(view, movementCameraSize, Time.StepAt(lerpSpeed.Value));
        else Resize(view, idleCameraSize, Time.StepAt(lerpSpeed.Value * ReturnFactor));
        sizes.Zoomed = view.Size;
    }

    private void Resize(Camera camera, Var<float> wanted, float step) =>
        camera.Size = Mathf.MoveTowards(camera.Size, wanted.Or(sizes.Own), step);

    /// <summary>The camera's own size, and the size to which fingers have zoomed it.</summary>
    private sealed class Sizes
    {
        public float Own, Zoomed;
    }
}
