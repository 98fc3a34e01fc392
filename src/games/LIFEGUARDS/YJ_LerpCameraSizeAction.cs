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
    /// The size while a finger is held, and the size otherwise. Without a value, it is the size that the camera had when the state was
    /// entered.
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
    private float sizeAtEnter;
    private double began;

    public override void Enter()
    {
        view = Camera.Main;
        sizeAtEnter = view?.Size ?? 0;
        began = Time.Now;
    }

    public override void Update()
    {
        if (!view) return;
        if (byTime.Value) Resize(view, movementCameraSize.Or(sizeAtEnter), Flight.GrowingStep(began, duration.Value));
        else if (canMove.Value && InputMT.GetMouseButton()) Resize(view, movementCameraSize.Or(sizeAtEnter), Time.StepAt(lerpSpeed.Value));
        else Resize(view, idleCameraSize.Or(sizeAtEnter), Time.StepAt(lerpSpeed.Value * ReturnFactor));
    }

    private static void Resize(Camera view, float size, float step) => view.Size = Mathf.MoveTowards(view.Size, size, step);
}
