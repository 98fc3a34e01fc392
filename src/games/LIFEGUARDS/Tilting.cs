using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Games;

// Old scenes refer to the actions by this namespace.
namespace Orsen.HelicopterGame.Core.Movement;

/// <summary>Tilts an object between two angles for as long as the state lasts.</summary>
public abstract class TiltingAction : MachineAction
{
    public Var<float> maxRotationValue = 20f, minRotationValue = -20f;

    /// <summary>The speed in degrees a second.</summary>
    public Var<float> rotationSpeed = 60f;
    public OwnerVar sceneObject = new();
}

/// <summary>
/// Leans the helicopter towards the tapped point or the held finger, if the flight begins with a tap. In other flights, the helicopter is
/// only levelled out.
/// </summary>
[AlsoNamed("LeanHelicopter")]
public sealed class YJ_HelicopterRotateAction : TiltingAction
{
    /// <summary>If the aim lies this number of degrees from straight up, the helicopter leans as far as it may.</summary>
    private const float FullLeanAt = 140;

    /// <summary>A helicopter whose aim is not farther to the side than this hovers over its aim, and is level.</summary>
    private const float Hovering = 20;

    /// <summary>In spite of its name, this flag levels the helicopter out instead of leaning it.</summary>
    public Var<bool> DoRotate = false;

    /// <summary>Set when the flight begins with a tap. Otherwise, the helicopter never leans.</summary>
    public Var<bool> goByTap = false;

    private Vector2 tap;

    /// <summary>The seconds until a held finger steers. In a flight that does not begin with a tap, no finger ever steers.</summary>
    private float tapWait;
    private bool toTap;

    public override void Enter()
    {
        toTap = goByTap.Value;
        tapWait = toTap ? Flight.TapSeconds : float.PositiveInfinity;
        tap = Finger.Point;
    }

    public override void Update()
    {
        if (sceneObject.Value?.Transform is not { } body) return;
        var steered = tapWait <= 0 && InputMT.GetMouseButton();
        // The first finger that steers ends the flight to the tapped point for good.
        if (steered) toTap = false;
        tapWait -= Time.Delta;
        // When a steering finger has been lifted, there is nothing to lean towards, and the helicopter keeps its tilt.
        var hasGoal = steered || toTap;
        if (!hasGoal && !DoRotate.Value) return;
        var goal = steered ? Finger.Point : tap;
        var wanted = DoRotate.Value ? 0 : LeanFor(goal - (Vector2)body.Position);
        var tilt = Flight.NextTilt(body, wanted, rotationSpeed.Value);
        // Before it would leave the limits, the helicopter keeps its present tilt, for old scenes. If an earlier state has tilted it
        // further than that, it may come back.
        if (Excess(tilt) <= Excess(Flight.Tilt(body))) body.Rotation = Quaternion.Euler(0, 0, tilt);
    }

    /// <summary>The number of degrees by which a tilt lies beyond the limits.</summary>
    private float Excess(float tilt) => MathF.Max(0, MathF.Max(minRotationValue.Value - tilt, tilt - maxRotationValue.Value));

    private float LeanFor(Vector2 way)
    {
        if (MathF.Abs(way.x) <= Hovering) return 0;
        var aim = Flight.AimAngle(way);
        var fullLean = aim >= 0 ? maxRotationValue.Value : -minRotationValue.Value;
        return aim * fullLean / FullLeanAt;
    }
}

/// <summary>Leans the helicopter towards the berth beside a group of foods, and levels it on arriving.</summary>
[AlsoNamed("LeanHelicopterToGroup")]
public sealed class XJ_HELI_AutoRotation : TiltingAction
{
    /// <summary>Has no effect, but old scenes set it.</summary>
    public Var<Vector3> currentPosition = new();
    public Var<SceneObject?> currentFoodGroup = new();

    public override void Update()
    {
        if (sceneObject.Value?.Transform is not { } body || currentFoodGroup.Value?.Transform is not { } group) return;
        var way = Flight.Berth(group) - (Vector2)body.Position;
        var wanted = way.Magnitude <= Flight.Arriving ? 0 : Flight.AimAngle(way);
        var tilt = Flight.NextTilt(body, wanted, rotationSpeed.Value);
        // Math.Clamp would throw if the graph set a minimum above the maximum.
        var limited = MathF.Min(MathF.Max(tilt, minRotationValue.Value), maxRotationValue.Value);
        body.Rotation = Quaternion.Euler(0, 0, limited);
    }
}
