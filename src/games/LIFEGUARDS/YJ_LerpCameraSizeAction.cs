using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Games;

// Old scenes name the action with this namespace.
namespace Orsen.HelicopterGame.Utils;

/// <summary>Zooms to one size while a finger is held, and five times as fast back to another. Does not finish.</summary>
public sealed class YJ_LerpCameraSizeAction : MachineAction
{
    private const float ReturnFactor = 5;

    public Var<float> movementCameraSize = 0f, idleCameraSize = 0f, lerpSpeed = 0f;
    public Var<bool> canMove = false;

    /// <summary>
    /// When set, the camera goes to the size for moving with or without a finger. Each frame's step is then larger than the one before: it
    /// grows by one unit every <see cref="duration"/> seconds.
    /// </summary>
    public Var<bool> byTime = false;
    public Var<float> duration = 0f;

    private Camera? view;
    private double began;

    public override void Enter()
    {
        view = Camera.Main;
        began = Time.Now;
    }

    public override void Update()
    {
        if (!view) return;
        if (byTime.Value) Resize(view, movementCameraSize, Flight.GrowingStep(began, duration.Value));
        else if (canMove.Value && InputMT.GetMouseButton()) Resize(view, movementCameraSize, lerpSpeed.Value * Time.Delta);
        else Resize(view, idleCameraSize, lerpSpeed.Value * ReturnFactor * Time.Delta);
    }

    private static void Resize(Camera view, Var<float> size, float step) => view.Size = Mathf.MoveTowards(view.Size, size.Value, step);
}
