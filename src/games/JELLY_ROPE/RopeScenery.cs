using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// After a wait, rocks a picture that shows how to tilt the screen. The action finishes when the child tilts the screen, but not before
/// <see cref="takeLetter"/> has been true.
/// </summary>
[AlsoNamed("ShowHowToTilt")]
public sealed class QJ_ROPE_HELPROTATESCREEN : MachineAction
{
    /// <summary>When the steering is weaker than this, the screen does not count as tilted.</summary>
    private const float LeastSteering = 0.285f;

    public Var<float> waiting = 3f;
    public OwnerVar objRotate = new();
    public Var<SceneObject?> arrowLeft = new(), arrowRight = new();
    public Var<bool> takeLetter = new();

    /// <summary>In spite of its name, the speed of the picture in degrees per second.</summary>
    public Var<float> duration = 22f;
    public Var<float> LeftZ = 9f, RightZ = -9f;

    /// <summary>Has no effect.</summary>
    public AccSimulate? acc;

    /// <summary>False as soon as the child has tilted the screen once. The picture is then never shown again.</summary>
    private bool canShowHelp = true;
    private bool canCheck;
    private Routine? rocking;

    public override void Enter()
    {
        // Without the variable, there is nothing to wait for.
        canCheck = !takeLetter.Bound;
        // The picture of an earlier visit rocks on, and must not wait again.
        if (rocking is { Done: false }) return;
        if (objRotate.Value is { } picture) rocking = StartRoutineFor(picture, Rock(picture));
    }

    public override void Update()
    {
        canCheck |= takeLetter.Value;
        var tilt = Input.Acceleration;
        // A tilt to the front or the back counts too, and twice as much as a tilt to the side, for old scenes.
        var steering = 2 * tilt.y - tilt.x;
        if (!canCheck || MathF.Abs(steering) <= LeastSteering) return;
        objRotate.Value?.SetActive(false);
        canShowHelp = false;
        Finish();
    }

    private IEnumerator Rock(SceneObject picture)
    {
        yield return Wait.Seconds(waiting.Value);
        if (!canShowHelp || !picture) yield break;
        picture.SetActive(true);
        var toRight = true;
        while (picture && picture.ActiveSelf)
        {
            var hasArrived = Turn(picture.Transform, toRight);
            if (hasArrived) toRight = !toRight;
            yield return null;
        }
    }

    /// <summary>Turns the picture a little further. Returns true when it has reached the end of its way to this side.</summary>
    private bool Turn(Transform picture, bool toRight)
    {
        arrowLeft.Value?.SetActive(!toRight);
        arrowRight.Value?.SetActive(toRight);
        var now = picture.EulerAngles.z;
        var goal = toRight ? RightZ.Value : LeftZ.Value;
        var step = duration.Value * Time.Delta;
        picture.EulerAngles = new(0, 0, Mathf.MoveTowardsAngle(now, goal, step));
        return MathF.Abs(Mathf.DeltaAngle(now, goal)) <= step;
    }
}

/// <summary>
/// Lets random children of an object swell and shrink back, one at a time. The children go on bouncing when the state is left.
/// </summary>
[AlsoNamed("BounceRandomChildren")]
public sealed class QJ_ROPE_BounceBalls : MachineAction
{
    public Var<SceneObject?> parentBalls = new();

    /// <summary>How much the scale of a child grows, and the seconds that it takes to grow or to shrink.</summary>
    public Var<float> addition = 0.1f, duration = 0.3f;

    /// <summary>Has no effect.</summary>
    public bool everyFrame;

    public override void Enter()
    {
        // Without a time nothing would be seen of a bounce.
        if (duration.Value <= 0) return;
        if (parentBalls.Value is { Transform.ChildCount: > 0 } parent) StartRoutineFor(parent, Bounce([.. parent.Transform.Children]));
    }

    private IEnumerator Bounce(List<Transform> balls)
    {
        while (true)
        {
            balls.RemoveAll(static each => !each.Alive);
            if (balls.Count == 0) yield break;
            var ball = Rng.Pick(balls);
            // A child may have tapped the ball, which then bounces already and is not at its own size.
            ball.StopWiggling();
            var swollen = ball.LocalScale + new Vector3(addition.Value, addition.Value, 0);
            // The first run of the tween lets the ball swell, and the second run goes back.
            var bounce = ball.ScaleTo(swollen, duration.Value).BackAndForth(2).As(nameof(Wiggles));
            try { yield return bounce; }
            finally
            {
                // When the routine is stopped in the middle of a bounce, the ball gets its size back too.
                bounce.Complete();
            }
        }
    }
}

/// <summary>
/// Stores the positions of several objects. In the three lists, entries with the same index belong together. An object without an entry in
/// <see cref="localPosition"/> gives its world position.
/// </summary>
[AlsoNamed("GetPositions")]
public sealed class QJ_ROPE_SetPosForAnimOrMove : InstantAction
{
    public List<Var<SceneObject?>> sceneObjects = [new()];
    public List<Var<bool>> localPosition = [new()];
    public List<Var<Vector3>> vectors = [new()];

    protected override void Work()
    {
        var count = Math.Min(sceneObjects.Count, vectors.Count);
        for (var i = 0; i < count; i++)
        {
            if (sceneObjects[i].Value?.Transform is not { } at) continue;
            var isLocal = i < localPosition.Count && localPosition[i].Value;
            vectors[i].Value = isLocal ? at.LocalPosition : at.Position;
        }
    }
}

/// <summary>Stores an object in a variable.</summary>
[AlsoNamed("RememberObject")]
public sealed class QJ_ROPESetSceneObject : RepeatableAction
{
    public Var<SceneObject?> variable = new();
    public OwnerVar sceneObject = new();

    protected override void Work() => variable.Value = sceneObject.Value;
}
