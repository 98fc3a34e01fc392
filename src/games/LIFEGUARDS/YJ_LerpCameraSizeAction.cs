using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Games;

namespace Orsen.HelicopterGame.Utils;

/// <summary>Zooms to one size while a finger is held, and five times as fast back to another. Does not finish.</summary>
public sealed class YJ_LerpCameraSizeAction : MachineAction
{
    private const float ReturnFactor = 5;

    public Var<float> movementCameraSize = 0f, idleCameraSize = 0f, lerpSpeed = 0f;
    public Var<bool> canMove = false;

    /// <summary>
    /// When set, the camera goes to the size for moving with or without a finger, in steps that grow by one every <see cref="duration"/>.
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
        var (size, step) = byTime.Value ? (movementCameraSize, Flight.GrowingStep(began, duration.Value))
            : canMove.Value && InputMT.GetMouseButton() ? (movementCameraSize, lerpSpeed.Value * Time.Delta)
            : (idleCameraSize, lerpSpeed.Value * ReturnFactor * Time.Delta);
        view.Size = Mathf.MoveTowards(view.Size, size.Value, step);
    }
}
