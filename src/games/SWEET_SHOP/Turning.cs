using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Names the clip that turns the flasks on from a position.</summary>
public sealed class QX_CSF_FlaskRotate : InstantAction
{
    public const string FLASK_ANIM_TURN = "Flask_Turn";

    public Var<int> startRot = 0;
    public Var<string> storeAnimName = new();

    protected override void Work() => storeAnimName.Value = FormattableString.Invariant($"{FLASK_ANIM_TURN}{startRot.Value % 4 + 1}");
}

/// <summary>Counts the quarter turns of a spin that goes round more than once and ends on a position.</summary>
public sealed class QX_CSF_FlaskRotateJump : InstantAction
{
    public Var<int> rotateTo = 0, startRotate = 0;
    public Var<int> jump = new();

    protected override void Work()
    {
        var way = rotateTo.Value - startRotate.Value;
        jump.Value = way > 0 ? way + 4 : way + 8;
    }
}

/// <summary>
/// Turns an object to local angles at a steady speed; an angle that is not given stays. On arrival it sends its event, which has to leave
/// the state, or without one it finishes.
/// </summary>
public sealed class QX_CSF_RotateObject : MachineAction
{
    public Var<SceneObject?> sceneObject = new();
    public Var<float> moveSpeed = 0f, range = 0.3f;
    public Var<float> finishRotX = new(), finishRotY = new(), finishRotZ = new();
    public EventTarget? eventTarget;
    public string? sendEvent;

    private Vector3 finishRot;

    public override void Enter()
    {
        var now = sceneObject.Value?.Transform.LocalEulerAngles ?? default;
        finishRot = new(finishRotX.Or(now.x), finishRotY.Or(now.y), finishRotZ.Or(now.z));
    }

    public override void Update()
    {
        if (sceneObject.Value is { } thing && !Turn(thing.Transform)) return;
        if (eventTarget != null && sendEvent != null) Send(eventTarget, sendEvent);
        else Finish();
    }

    private bool Turn(Transform transform)
    {
        var goal = Quaternion.Euler(finishRot);
        transform.LocalRotation = Quaternion.RotateTowards(transform.LocalRotation, goal, moveSpeed.Value * Time.Delta);
        var deltaRot = Vector3.Distance(transform.LocalEulerAngles, finishRot);
        // An angle just below 360 is as near to 0 as one just above it.
        var isNear = deltaRot < range.Value || MathF.Abs(deltaRot - 360) < range.Value;
        // The goal may read back as other angles than the given ones, and would then never seem near.
        return isNear || transform.LocalRotation == goal;
    }
}

/// <summary>Does nothing; scenes may carry it.</summary>
public sealed class QX_CSF_ChangeAnimationKeys : Script;
