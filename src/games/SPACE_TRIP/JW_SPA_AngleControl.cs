using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Leans the ship into its flight, and levels it again. The action does not finish. A turn that has begun goes on when the state is left.
/// </summary>
[AlsoNamed("LeanShip")]
public sealed class JW_SPA_AngleControl : MachineAction
{
    public OwnerVar owner = new();

    /// <summary>
    /// The seconds for which the ship has been speeding up. At full speed, the value stays the same. While the ship slows down,
    /// <see cref="SteeringAction"/> counts the seconds down again, and the ship stands when they reach 0.
    /// </summary>
    public Var<float> startTime = 1f;
    public Var<float> maxAngle = 12f;

    /// <summary>Has no effect.</summary>
    public Var<float> defaultRotation = 0f;

    /// <summary>The share of the remaining turn that the ship makes in each frame.</summary>
    public Var<float> speed = 0.06f;

    /// <summary>The direction in which the ship flies, as a vector of length 1.</summary>
    public Var<Vector3> direction = Vector3.Zero;

    /// <summary>When set, the ship leans a little further into its direction in every frame.</summary>
    public Var<bool> move = false;

    /// <summary>When set, the ship turns to its full lean once.</summary>
    public Var<bool> defaultRotationenable = false;

    private Transform? ship;

    /// <summary>The value of <see cref="startTime"/> in the previous frame.</summary>
    private float startTimeBefore;

    /// <summary>
    /// Keeps the ship from turning to its full lean again and again. After such a turn, the ship must first fly at full speed with
    /// <see cref="defaultRotationenable"/> switched off, also when the state is entered anew.
    /// </summary>
    private bool mayLeanFully = true;

    private Turning turning = new();

    /// <summary>Set when the ship starts a turn by itself, and cleared when the child steers again.</summary>
    private bool hasStartedTurn;

    public override void Enter()
    {
        ship = owner.Value?.Transform;
        if (ship) turning = ship.Remembered<Turning>();
        startTimeBefore = startTime.Value;
        hasStartedTurn = false;
    }

    public override void Update()
    {
        if (!ship) return;
        Steer(ship);
        GoOnTurning(ship);
    }

    public override void Exit()
    {
        // When the scene is left, nobody sees the rest of the turn.
        var isThere = Owner is { Alive: true, ActiveInHierarchy: true };
        if (ship && turning.Current != null && isThere) StartRoutine(EndTurn(ship));
    }

    private IEnumerator EndTurn(Transform body)
    {
        while (body && turning.Current != null)
        {
            GoOnTurning(body);
            yield return null;
        }
    }

    private void GoOnTurning(Transform body)
    {
        if (turning.Current is not { } current) return;
        var share = Mathf.Progress(Time.Real - current.start, current.seconds);
        body.Rotation = Quaternion.Lerp(current.from, current.to, share);
        if (share == 1) turning.Current = null;
    }

    private void Steer(Transform body)
    {
        if (defaultRotationenable.Value && mayLeanFully)
        {
            mayLeanFully = false;
            StartTurn(body, -direction.Value.x * maxAngle.Value, seconds: 1);
            return;
        }
        // A graph that counts the seconds itself may end a little below 0.
        var isFlying = MathF.Abs(startTime.Value) >= Time.Delta;
        if (!isFlying)
        {
            startTimeBefore = 0;
            return;
        }

        // A ship that has just set out cannot be at full speed yet.
        var isAtFullSpeed = startTime.Value == startTimeBefore && startTime.Value > 0.1f;
        startTimeBefore = startTime.Value;
        var isCruising = isAtFullSpeed && !defaultRotationenable.Value;
        if (isCruising) mayLeanFully = true;
        if (move.Value) Lean(body);
        // Without a variable for the seconds, the cruise would never be over.
        else if (isCruising && startTime.IsNamed) PostponeLevelling(body);
        // One turn is enough until the child steers again, even if that turn is over.
        else if (!hasStartedTurn) LevelBeforeStop(body);
    }

    /// <summary>Begins the levelling anew in every frame of the cruise, so that the ship keeps its lean until the cruise is over.</summary>
    private void PostponeLevelling(Transform body) => StartTurn(body, 0, seconds: 0.6f);

    /// <summary>
    /// The child has let go of the ship before it flew at full speed. The ship stands after <see cref="startTime"/> seconds, and must be
    /// level by then.
    /// </summary>
    private void LevelBeforeStop(Transform body) => StartTurn(body, 0, seconds: startTime.Value);

    private void Lean(Transform body)
    {
        turning.Current = null;
        hasStartedTurn = false;
        // A position is subtracted from a direction here, for old scenes.
        var look = Quaternion.LookRotation(direction.Value - body.Position);
        // The ship must stay in the plane of the picture, so look.y is used as z: the ship turns around the z axis instead of the y axis.
        var leant = Quaternion.Lerp(body.Rotation, new(0, 0, look.y, look.w), speed.Value);
        // For small angles, the z of a quaternion is about a hundredth of the angle in degrees.
        if (MathF.Abs(leant.z) < maxAngle.Value / 100) body.Rotation = leant;
    }

    private void StartTurn(Transform body, float angle, float seconds)
    {
        turning.Current = (Time.Real, seconds, body.Rotation, Quaternion.Euler(0, 0, angle));
        hasStartedTurn = true;
    }

    /// <summary>The turn that a ship is making by itself. It may go on in a later state, which must be able to end it.</summary>
    private sealed class Turning
    {
        public (double start, float seconds, Quaternion from, Quaternion to)? Current;
    }
}
