using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Analytics;
using static Kelvo.ToolKit.Games.XJ_JD3_FunnelAnalytics;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Moves an object from the origin towards the pointer, but not out of a circle. The longer the flight lasts, the farther the object may
/// go.
/// </summary>
public abstract class SteeringAction : MachineAction
{
    public OwnerVar owner = new();

    /// <summary>The pointer's place in the world. Without a value, it is the finger's place.</summary>
    public Var<float> CameraX = new(), CameraY = new();

    /// <summary>Without a depth, the object keeps its own.</summary>
    public Var<float> zPos = new();
    public Var<float> timeToMaxDelta = 0f, radius = 100f;

    /// <summary>The seconds that the flight has lasted, up to <see cref="timeToMaxDelta"/>.</summary>
    public Var<float> startTime = 0f;

    /// <summary>Gets the direction from the middle of the view to the pointer.</summary>
    public Var<Vector3> direction = Vector3.Zero;

    /// <summary>If this is not set, the action only stores the direction and finishes.</summary>
    public Var<bool> everyFrame = false;

    /// <summary>When set, <see cref="startTime"/> is counted down, and the action finishes when it reaches 0.</summary>
    public Var<bool> moveBack = false;

    private Transform? flyer;

    protected Vector2 Pointer => new(CameraX.Or(Finger.Point.x), CameraY.Or(Finger.Point.y));

    /// <summary><see cref="startTime"/> as a share of <see cref="timeToMaxDelta"/>.</summary>
    protected float Share
    {
        get
        {
            if (timeToMaxDelta.Value > 0) return startTime.Value / timeToMaxDelta.Value;
            return moveBack.Value ? 0 : 1;
        }
    }

    public override void Enter()
    {
        flyer = owner.Value?.Transform;
        // If the graph does not tell how long the flight has lasted, the way back begins as after a long flight.
        if (moveBack.Value && !startTime.IsNamed && startTime.Value == 0) startTime.Value = timeToMaxDelta.Value;
        if (everyFrame.Value) return;
        Aim();
        Finish();
    }

    public override void Exit() => startTime.PutBack();

    public override void Update()
    {
        if (!flyer)
        {
            Finish();
            return;
        }
        Vector3 next = Fly(flyer.Position);
        flyer.CarryTo(next with { z = zPos.Or(flyer.Position.z) });
    }

    protected abstract Vector2 Fly(Vector2 from);

    protected void Aim()
    {
        Vector2 middle = Camera.Main?.Transform.Position ?? Vector3.Zero;
        direction.Value = (Pointer - middle).Normalized;
    }

    protected void CountSeconds()
    {
        if (!moveBack.Value)
        {
            if (startTime.Value < timeToMaxDelta.Value) startTime.Value += Time.Delta;
            return;
        }
        // At exactly 0 the ship stands exactly at the origin. Even slightly beside it, the next flight would count as a turn.
        if (startTime.Value > 0) startTime.Value = MathF.Max(0, startTime.Value - Time.Delta);
        else Finish();
    }
}

/// <summary>Steers the ship, and reports the first real flight of a game.</summary>
[AlsoNamed("SteerShip")]
public sealed class JW_SPA_MoveControl : SteeringAction
{
    private const float SnapDistance = 10, SnapAngle = 45;

    /// <summary>How far the ship flies in one frame after a turn.</summary>
    private const float StepLength = 30;

    /// <summary>Shorter flights are not reported.</summary>
    private const float RealFlightSeconds = 1.3f;
    private static readonly string StageKey = Key("SPACE_TRIP", GameStageCounter), ReportedKey = Key("SPACE_TRIP", Fly_eventSended);

    /// <summary>This and <see cref="speed"/> have no effect.</summary>
    public Var<float> maxDelta = 0f, speed = 0f;

    private Flight flight = new();

    public override void Enter()
    {
        base.Enter();
        if (owner.Value is { } ship) flight = ship.Remembered<Flight>();
        // Otherwise the flight has begun in another state, and goes on.
        if (startTime.Value <= 0) flight.ReportAt = Time.Real + RealFlightSeconds;
    }

    protected override Vector2 Fly(Vector2 from)
    {
        if (Time.Real > flight.ReportAt) ReportFirstFlight();
        Aim();
        if (moveBack.Value)
        {
            CountSeconds();
            // The distance to the origin shrinks again in every frame, so the ship is nearly back before Share reaches 0.
            return from * Share;
        }
        var rim = (Vector2)direction.Value * radius.Value;
        var planned = rim * Share;
        // The seconds of this frame only count from the next frame on, for old scenes.
        CountSeconds();
        // The angle is measured from the origin, and not from the middle of the view as in Aim, for old scenes.
        var isOnCourse = Vector2.Angle(from, Pointer) <= SnapAngle && Vector2.Distance(from, planned) < SnapDistance;
        if (isOnCourse) return planned;

        // After a turn, the ship flies straight to the rim of the circle, however short its flight has been, for old scenes.
        return Vector2.MoveTowards(from, rim, StepLength);
    }

    private void ReportFirstFlight()
    {
        // The value has no meaning in the game, but evaluations of the events expect it.
        const string parameter = "1_game", value = "10";
        flight.ReportAt = double.PositiveInfinity;
        // The text is "False" from the start of the game until the first flight has been reported.
        if (PlayerPrefs.GetInt(StageKey) != 1 || PlayerPrefs.GetString(ReportedKey) != "False") return;
        Track("Space");
        var isFirstLaunch = PlayerPrefs.GetInt("Omnix/Analytics/GameLaunchCounter") == 1;
        if (isFirstLaunch) Track("1Space");
        // Evaluations of the log may look for this line.
        EngineConsole.Log($"{parameter} {value}");
        PlayerPrefs.SetString(ReportedKey, "True");

        static void Track(string action) =>
            AnalyticsService.TrackEvent(AnalyticsKey.Create(new AppAnalyticsKey("gp", action).SetStore()), parameter, value);
    }

    /// <summary>The ship's present flight, which several states may share.</summary>
    private sealed class Flight
    {
        public double ReportAt = Time.Real + RealFlightSeconds;
    }
}
