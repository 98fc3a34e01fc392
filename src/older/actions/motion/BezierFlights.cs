using Kelvo.Engine;
using Kelvo.ToolKit.Games;

namespace Kelvo.ToolKit.Actions;

/// <summary>A flight over an arc of ten straight pieces. Without a target the object hops on the spot.</summary>
public abstract class ArcFlight : MoveAction
{
    protected const int Pieces = 10;

    public OwnerVar sceneObject = new();
    public Var<Vector3> TargetPosition = new();

    /// <summary>How far the control point stands above the higher end; the arc rises about half as far.</summary>
    public Var<float> Heigh = new();

    /// <summary>
    /// In units per second. With a speed of 0 the object arrives at once, but <see cref="XJ_Quadratic_Bezier_Moving_JUMP"/> still needs a
    /// frame for each piece.
    /// </summary>
    public Var<float> Speed = new();
    public string? FinishEvent;

    /// <summary>Only <see cref="XJ_Quadratic_Bezier_Moving_JUMP"/> uses this field.</summary>
    public Var<bool> ImitateJump = new();

    protected readonly Vector3[] points = new Vector3[Pieces + 1];
    protected float speed;

    protected override OwnerVar Moved => sceneObject;
    protected override string? ArrivalEvent => FinishEvent;

    protected override void Begin(Transform moved)
    {
        var start = moved.Position;
        var end = GoalOrOwnPlace(TargetPosition, moved);
        var control = ((start + end) / 2) with { y = MathF.Max(start.y, end.y) + Heigh.Value };
        for (var i = 0; i <= Pieces; i++)
            points[i] = QY_QuadraticBizie.CalculationQuadraticBiziePosition((float)i / Pieces, start, end, control);
        speed = Speed.Value;
    }
}

/// <summary>Flies an object over an arc to a point at a constant speed.</summary>
public sealed class XJ_Quadratic_Bezier_Moving : ArcFlight
{
    protected override bool Step(Transform moved)
    {
        var way = speed > 0 ? speed * Elapsed : float.PositiveInfinity;
        for (var i = 0; i < Pieces; i++)
        {
            var length = Vector3.Distance(points[i], points[i + 1]);
            if (way < length)
            {
                moved.Position = Vector3.Lerp(points[i], points[i + 1], way / length);
                return false;
            }
            way -= length;
        }
        moved.Position = points[Pieces];
        return true;
    }
}

/// <summary>
/// Flies an object over an arc and sends an event just before it lands. With <c>ImitateJump</c>, an object of scale 1 is stretched in
/// flight and squashed on landing.
/// </summary>
public sealed class XJ_Quadratic_Bezier_Moving_JUMP : ArcFlight
{
    /// <summary>A corner of the arc counts as reached when the object is nearer than this.</summary>
    private const float CornerDistance = 1;

    /// <summary>How fast the scale changes on the ground, per second.</summary>
    private const float LandingRate = 3;
    private static readonly Vector2 Stretched = new(0.8f, 1.21f), Squashed = new(1.2f, 0.8f);

    public EventTarget? JumpEventTarget;
    public string? JumpOnGroundEvent;

    private int reached;
    private Phase phase;

    private enum Phase { Flying, Squashing, Relaxing, Relaxed }

    /// <summary>A jumper that is caught in the air must not stay stretched.</summary>
    public override void Exit()
    {
        if (!ImitateJump.Value || Finished || sceneObject.Value?.Transform is not { } caught) return;
        caught.StopWiggling();
        caught.LocalScale = new(MathF.CopySign(1, caught.LocalScale.x), 1, caught.LocalScale.z);
    }

    protected override void Begin(Transform moved)
    {
        base.Begin(moved);
        reached = 0;
        phase = Phase.Flying;
    }

    protected override bool Step(Transform moved)
    {
        if (ImitateJump.Value) Deform(moved);
        if (reached < Pieces)
        {
            Fly(moved);
            return false;
        }
        moved.Position = points[Pieces];
        if (phase == Phase.Flying) phase = Phase.Squashing;
        return !ImitateJump.Value || phase == Phase.Relaxed;
    }

    private void Fly(Transform moved)
    {
        var next = points[reached + 1];
        moved.Position = Vector3.MoveTowards(moved.Position, next, Time.StepAt(speed));
        if (Vector3.Distance(moved.Position, next) >= CornerDistance) return;
        reached++;

        // One piece of the arc is left, so the object is just about to land.
        if (reached == Pieces - 1) Send(JumpEventTarget, JumpOnGroundEvent);
    }

    /// <summary>Stretches or squashes the object a little further, as the phase says.</summary>
    private void Deform(Transform moved)
    {
        // A bounce would take a passing shape for the object's own and bring it back at its end.
        moved.StopWiggling();
        var goal = phase switch { Phase.Flying => Stretched, Phase.Squashing => Squashed, _ => Vector2.One };

        // In flight the scale changes at the speed of the flight. That speed is so high that the object is stretched at once.
        var rate = phase == Phase.Flying ? speed : LandingRate;
        var step = rate * Time.Delta;
        var scale = moved.LocalScale;

        // The width of a mirrored object is negative, and stays so.
        goal.x = MathF.CopySign(goal.x, scale.x);
        scale.x = Mathf.MoveTowards(scale.x, goal.x, step);
        scale.y = Mathf.MoveTowards(scale.y, goal.y, step);
        moved.LocalScale = scale;

        // Width and height reach their goals at almost the same time, so it is enough to check the width.
        if (phase == Phase.Flying || scale.x != goal.x) return;
        phase = phase == Phase.Squashing ? Phase.Relaxing : Phase.Relaxed;
    }
}

/// <summary>Shoots an object over a curve at a target that may move, or at the touched point.</summary>
public sealed class QX_BezierCurve : MoveAction
{
    private const float CornerDistance = 0.005f, InFrontOfTarget = -20;

    public enum TargetKind { SCENEOBJECT, VECTOR3 }

    public TargetKind typeToMove;

    /// <summary>The target is this object or <see cref="moveToThisPosition"/>, as <see cref="typeToMove"/> says.</summary>
    public OwnerVar go = new();
    public Var<Vector3> moveToThisPosition = new();
    public OwnerVar moveObject = new();
    public Var<bool> moveToTouch = new();

    /// <summary>The touched point in the world.</summary>
    public Var<Vector3> mousePosition = new();

    /// <summary>The number of straight pieces. With 0 the flight is over before the object moves.</summary>
    public int poinCount;
    public Var<float> height = new(), moveSpeed = new();
    public string? finishEvent;

    /// <summary>While this flag is on, the control point ignores the touch, and has the depth of <see cref="defaultPosition"/>.</summary>
    public bool defaultPositionBool;
    public Vector3 defaultPosition;

    private Vector3 start, control, target, endOffset;

    /// <summary>The next corner of the way.</summary>
    private Vector3 aim;
    private bool isAtAim;
    private int reached;

    protected override OwnerVar Moved => moveObject;
    protected override string? ArrivalEvent => finishEvent;

    protected override void Begin(Transform moved)
    {
        start = moved.Position;
        var found = FindTarget(moved);
        // A shot at the touch stays there. Only a hop on the spot comes back.
        target = found ?? (moveToTouch.Value ? start : OwnPlaceOf(moved));
        reached = 0;
        control = ControlPoint();

        // With moveToTouch, the flight ends at the x and y of the touch, 20 units in front of the target. When the target moves, this end
        // moves along with it. Without a target, the object keeps its depth, so that it comes no nearer with each shot.
        var depth = found == null ? 0 : InFrontOfTarget;
        var fromTargetToTouch = (mousePosition.Value - target) with { z = depth };
        endOffset = moveToTouch.Value ? fromTargetToTouch : Vector3.Zero;

        // The aim is still the last corner of the previous flight. An object that lies on that corner skips the first piece of the new
        // flight.
        isAtAim = IsAtAim(moved);
    }

    protected override bool Step(Transform moved)
    {
        target = FindTarget(moved) ?? target;
        if (isAtAim) reached++;
        if (reached >= poinCount) return true;
        aim = QY_QuadraticBizie.CalculationQuadraticBiziePosition((reached + 1f) / poinCount, start, target + endOffset, control);
        moved.Position = Vector3.MoveTowards(moved.Position, aim, Time.StepAt(moveSpeed.Value));

        // By the next frame, gravity may have pulled the object away from the corner.
        isAtAim = IsAtAim(moved);
        return false;
    }

    private Vector3 ControlPoint()
    {
        if (defaultPositionBool) return new(start.x / 2, target.y + height.Value, defaultPosition.z);
        var half = (target - start) / 2;
        var lift = Vector3.Up * (MathF.Abs(half.y) + height.Value);
        // On purpose, this x is not halfway between start and target.
        return mousePosition.Value with { x = half.x } + lift;
    }

    private bool IsAtAim(Transform moved) => Vector3.Distance(moved.Position, aim) < CornerDistance;

    /// <summary>The flying object is no target for itself, because it would chase itself out of the picture.</summary>
    private Vector3? FindTarget(Transform moved)
    {
        if (typeToMove == TargetKind.VECTOR3) return moveToThisPosition.Bound ? moveToThisPosition.Value : null;
        var place = go.Value?.Transform;
        return place == moved ? null : place?.Position;
    }
}
