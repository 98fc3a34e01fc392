using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Stores the name of the clip that turns the flasks from one of their four positions to the next.</summary>
[AlsoNamed("GetFlaskTurnClip")]
public sealed class QX_CSF_FlaskRotate : InstantAction
{
    public const string FLASK_ANIM_TURN = "Flask_Turn";

    public Var<int> startRot = 0;
    public Var<string> storeAnimName = new();

    protected override void Work() => storeAnimName.Value = $"{FLASK_ANIM_TURN}{startRot.Value % 4 + 1}";
}

/// <summary>Stores the number of quarter turns in a spin that ends on a given position after more than one full turn.</summary>
[AlsoNamed("CountQuarterTurns")]
public sealed class QX_CSF_FlaskRotateJump : InstantAction
{
    private const int FullTurn = 4;

    public Var<int> rotateTo = 0, startRotate = 0;
    public Var<int> jump = new();

    protected override void Work()
    {
        var way = rotateTo.Value - startRotate.Value;
        jump.Value = way > 0 ? way + FullTurn : way + 2 * FullTurn;
    }
}

/// <summary>
/// Turns an object to local angles at a steady speed. An angle that is not given stays as it is. Once the object has arrived, the action
/// sends its event in every frame until the state is left. Without an event the action finishes.
/// </summary>
[AlsoNamed("TurnSteadily")]
public sealed class QX_CSF_RotateObject : MachineAction
{
    public Var<SceneObject?> sceneObject = new();

    /// <summary>In degrees per second. Without a speed the object turns at once.</summary>
    public Var<float> moveSpeed = 0f;
    public Var<float> range = 0.3f;
    public Var<float> finishRotX = new(), finishRotY = new(), finishRotZ = new();
    public EventTarget? eventTarget;
    public string? sendEvent;

    private Transform? turned;
    private Vector3 finishRot;

    public override void Enter()
    {
        turned = sceneObject.Value?.Transform;
        if (!turned) return;
        // A wobble that is still running would bring the old angles back.
        turned.StopWiggling();
        var now = turned.Remembered<Pose>().AnglesOf(turned);
        finishRot = new(finishRotX.Or(now.x), finishRotY.Or(now.y), finishRotZ.Or(now.z));
    }

    public override void Update()
    {
        if (turned && !Turn(turned)) return;
        if (sendEvent != null) Send(eventTarget, sendEvent);
        else Finish();
    }

    /// <summary>
    /// Halfway through a turn about two axes, the object is tilted about the third one too. The next turn must not keep this tilt.
    /// </summary>
    public override void Exit()
    {
        if (!turned) return;
        var now = turned.LocalEulerAngles;
        var angles = new Vector3(
            finishRotX.Bound ? now.x : finishRot.x,
            finishRotY.Bound ? now.y : finishRot.y,
            finishRotZ.Bound ? now.z : finishRot.z);
        turned.Remembered<Pose>().Keep(turned, angles);
    }

    private bool Turn(Transform transform)
    {
        var goal = Quaternion.Euler(finishRot);
        transform.LocalRotation = Quaternion.RotateTowards(transform.LocalRotation, goal, Time.StepAt(moveSpeed.Value));
        return transform.LocalRotation == goal || Quaternion.Angle(transform.LocalRotation, goal) < range.Value;
    }

    /// <summary>The angles of an object as the latest turn has left them.</summary>
    private sealed class Pose
    {
        private Quaternion rotation;
        private Vector3 angles;

        public void Keep(Transform thing, Vector3 angles)
        {
            rotation = thing.LocalRotation;
            this.angles = angles;
        }

        /// <summary>When something else has turned the object meanwhile, its angles are read anew.</summary>
        public Vector3 AnglesOf(Transform thing) => thing.LocalRotation == rotation ? angles : thing.LocalEulerAngles;
    }
}
