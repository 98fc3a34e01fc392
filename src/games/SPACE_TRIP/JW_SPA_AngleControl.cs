using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Leans the ship into its flight, and levels it again. Does not finish.</summary>
public sealed class JW_SPA_AngleControl : MachineAction
{
    public OwnerVar owner = new();
    public Var<float> startTime = 0f, maxAngle = 0f, defaultRotation = 0f;

    /// <summary>The share of the way to the full lean that a frame takes.</summary>
    public Var<float> speed = 0f;
    public Var<Vector3> direction = Vector3.Zero;
    public Var<bool> move = false, defaultRotationenable = false;

    private Transform? ship;
    private float prevTime;
    private bool mayRest = true;
    private (double start, float seconds, Quaternion from, Quaternion to)? tilt;
    private bool tilting;

    public override void Enter()
    {
        ship = owner.Value?.Transform;
        prevTime = startTime.Value;
    }

    public override void Update()
    {
        if (!ship) return;
        Steer(ship, startTime.Value);
        if (!tilting || tilt is not (var start, var seconds, var from, var to)) return;
        var share = Mathf.Progress(Time.Real - start, seconds);
        ship.Rotation = Quaternion.Lerp(from, to, share);
        tilting = share < 1;
    }

    private void Steer(Transform body, float ramp)
    {
        if (defaultRotationenable.Value && mayRest)
        {
            mayRest = false;
            TurnTo(1, body.Rotation, -direction.Value.x * maxAngle.Value);
            return;
        }
        if (MathF.Abs(ramp) < Time.Delta)
        {
            prevTime = 0;
            return;
        }

        if (!defaultRotationenable.Value && ramp == prevTime && ramp > 0.1f)
        {
            mayRest = true;
            TurnTo(0.6f, body.Rotation, 0);
        }
        if (move.Value) Lean(body);
        else if (tilt == null) TurnTo(ramp, body.Rotation, 0);
        prevTime = ramp;
    }

    private void Lean(Transform body)
    {
        tilt = null;
        var look = Quaternion.LookRotation(direction.Value - body.Position);
        // The turn towards the goal is made in the plane of the picture.
        var leant = Quaternion.Lerp(body.Rotation, new(0, 0, look.y, look.w), speed.Value);
        if (MathF.Abs(leant.z) < maxAngle.Value / 100) body.Rotation = leant;
    }

    private void TurnTo(float seconds, Quaternion from, float angle)
    {
        tilt = (Time.Real, seconds, from, Quaternion.Euler(0, 0, angle));
        tilting = true;
    }
}
