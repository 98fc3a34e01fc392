using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Meshes;

/// <summary>
/// Cuts its owner, a round picture at the world's origin. An object slides along the cut line under the finger, and the cut is made when
/// the object comes near the opposite edge of the picture.
/// </summary>
public sealed class Pizza_FollowMouse : MachineAction
{
    /// <summary>The object follows the finger only after so many frames on the picture.</summary>
    private const int FramesBeforeFollowing = 5;

    /// <summary>How near to the other end of the line the cut is complete.</summary>
    private const float GoalReach = 200;

    /// <summary>How near to an end of the line a stroke begins.</summary>
    private const float StartReach = 100;

    /// <summary>How near to an end of the line the finger has to be lifted to hide <see cref="animation"/>.</summary>
    private const float HideReach = 10;

    /// <summary>An object that waits here jumps right under the finger.</summary>
    private static readonly Vector3 Parked = new(-1000, -1000, 0);

    public OwnerVar movementGO = new();
    public Var<SceneObject?> animation = new();
    public Var<int> Iteration = 0;

    /// <summary>Where the stroke began: 0 is not known, 1 is the end opposite <see cref="angle"/>, 2 is the end at the angle.</summary>
    public Var<int> distancePoint = 0;
    public Var<float> angle = 0f;

    /// <summary>How near the finger has to be to an end of the line when the state begins. Otherwise the stroke is refused.</summary>
    public Var<float> needDistance = float.PositiveInfinity;

    /// <summary>Receives how fast the finger moves along the line, divided by <see cref="divideKoef"/>.</summary>
    public Var<float> speedAnim = new();

    /// <summary>While the finger holds the object, the object grows by this factor within <see cref="ScaleTime"/> seconds.</summary>
    public Var<float> scaleMultiplier = 1f, ScaleTime = 0f;
    public Var<float> divideKoef = 1f;

    /// <summary>The depth at which the object slides. Without a value it keeps its own depth.</summary>
    public Var<float> z = new();

    /// <summary>Two points of the cut line, and the point where the stroke began.</summary>
    public Var<Vector3> point1 = new(), point2 = new(), StartPos = new();

    /// <summary>The graph sets this while the finger is on the picture, and clears it beside the picture.</summary>
    public Var<bool> TriggetEnter = true;
    public Var<bool> resetZ = false;

    /// <summary>Lets the stroke begin far from the ends of the line. Each entry into the state clears this variable.</summary>
    public Var<bool> OnMouseDown = false;
    public string? WrongEnterPoint, Cut, onMouseUp;

    private Transform? mover;
    private Vector3 ownScale;
    private float startZ, radius;

    /// <summary>The end of the line at <see cref="angle"/>. The opposite end is -inPos.</summary>
    private Vector2 inPos;

    /// <summary>How far the finger was from the object, along the line, when the finger took hold of the object.</summary>
    private Vector2 delta;

    /// <summary>Where the finger was in the last frame in which it was down.</summary>
    private Vector2 lastFinger;

    /// <summary>The seconds for which the finger has been down since the state began.</summary>
    private float heldFor;

    /// <summary>Counts the frames since the state began. While the finger is down beside the picture, the count starts again.</summary>
    private int deepEnterIndex;

    /// <summary>Whether the finger has just come down or come back to the picture, so that <see cref="Grab"/> must measure.</summary>
    private bool firstFrame;

    /// <summary>Even on a small picture the object has to move a third of the way. Otherwise a mere tap would cut it.</summary>
    private float Reach => MathF.Min(GoalReach, radius * 4 / 3);
    private bool FollowsFinger => deepEnterIndex >= FramesBeforeFollowing;

    /// <summary>Returns the nearest point on the line through <paramref name="one"/> and <paramref name="two"/>.</summary>
    public static Vector2 OnLine(Vector2 point, Vector2 one, Vector2 two) => one + (Vector2)Vector3.Project(point - one, two - one);

    public override void Enter()
    {
        radius = Owner.GetComponent<MeshRenderer>()?.Bounds.extents.x ?? 0;
        inPos = (Vector2.Right * radius).Turned(angle.Value);
        firstFrame = false;
        heldFor = 0;
        deepEnterIndex = 0;
        delta = Vector2.Zero;
        // The first speed is measured from the world's origin and not from the finger, for old scenes.
        lastFinger = Vector2.Zero;
        if (!OnMouseDown.Value && FromNearerEnd() > needDistance.Value) Send(WrongEnterPoint);
        OnMouseDown.SetIfNamed(false);
        // Only a graph's variable remembers a stroke that was broken off.
        distancePoint.PutBack();
        ScaleTime.Value = MathF.Max(0, ScaleTime.Value);
        scaleMultiplier.Value = MathF.Max(1, scaleMultiplier.Value);
        mover = movementGO.Value?.Transform;
        if (!mover) return;
        ownScale = mover.LocalScale;
        startZ = mover.Position.z;
    }

    public override void Update()
    {
        if (InputMT.GetMouseButtonDown(0)) Press();
        if (mover && InputMT.GetMouseButton(0)) Hold(mover, Finger.Point);
        if (InputMT.GetMouseButtonUp(0)) Release();
        deepEnterIndex++;
    }

    public override void Exit() => GiveBackScale();

    private float FromNearerEnd() => MathF.Min(Vector2.Distance(Finger.Point, inPos), Vector2.Distance(Finger.Point, -inPos));

    private void Press()
    {
        firstFrame = true;
        if (mover) ownScale = mover.LocalScale;
    }

    private void GiveBackScale()
    {
        if (mover) mover.LocalScale = ownScale;
    }

    private void Hold(Transform mover, Vector2 finger)
    {
        // The object also follows the finger's movement in this frame, so the grip is measured where the finger was before this movement.
        // A finger beside the picture is measured too, because it may come back and lift again before the object follows.
        var fingerBeforeMove = InputMT.GetMouseButtonDown(0) ? finger : lastFinger;
        if (FollowsFinger || !TriggetEnter.Value) Grab(mover, fingerBeforeMove);

        speedAnim.Value = SpeedTo(finger);
        lastFinger = finger;
        if (!TriggetEnter.Value)
        {
            speedAnim.Value = 0;
            deepEnterIndex = 0;
            firstFrame = true;
        }

        heldFor += Time.Delta;
        var growth = Mathf.Lerp(1, scaleMultiplier.Value, Mathf.Progress(heldFor, ScaleTime.Value));
        mover.LocalScale = Vector3.Scale(ownScale, new(growth, growth, 1));
        animation.Value?.GetComponent<Animation>()?.Enabled = TriggetEnter.Value;
        if (FollowsFinger) Slide(mover, finger);
    }

    /// <summary>Returns how much nearer the finger has come to a point beyond the line's first end.</summary>
    private float SpeedTo(Vector2 finger)
    {
        if (divideKoef.Value == 0) return 0;
        var far = point1.Value * 1.5f;
        var speed = (Vector3.Distance(lastFinger, far) - Vector3.Distance(finger, far)) / divideKoef.Value;
        // The animations of the second and third cut run the other way.
        return Iteration.Value is 1 or 2 ? -speed : speed;
    }

    private void Grab(Transform mover, Vector2 finger)
    {
        if (mover.Position == Parked) delta = Vector2.Zero;
        else if (firstFrame)
        {
            delta = OnLine(finger, point1.Value, point2.Value) - (Vector2)mover.Position;
            firstFrame = false;
        }
    }

    private void Slide(Transform mover, Vector2 finger)
    {
        if (distancePoint.Value == 0) distancePoint.Value = FindStart();
        var target = OnLine(finger, point1.Value, point2.Value) - delta;
        // The object can go slightly beyond the edge of the picture, but no further.
        if (Vector2.Distance(target, Owner.Transform.Position) <= 1.05f * radius) mover.Position = new(target.x, target.y, z.Or(startZ));
        else speedAnim.Value = 0;

        var hasStarted = distancePoint.Value != 0;
        if (hasStarted && Vector2.Distance(mover.Position, GoalFrom(distancePoint.Value)) <= Reach) EndCut();
    }

    private void EndCut()
    {
        Send(Cut);
        distancePoint.Value = 0;
    }

    /// <summary>Whether the finger has come as far along the line as the object has to come for a cut, or further.</summary>
    private bool HasCrossed(Vector2 finger)
    {
        var start = distancePoint.Value == 0 ? FindStart() : distancePoint.Value;
        if (start == 0) return false;
        var reached = OnLine(finger, point1.Value, point2.Value) - delta;
        return Vector2.Dot(reached, GoalFrom(start).Normalized) >= radius - Reach;
    }

    /// <summary>The end of the line that is opposite the start.</summary>
    private Vector2 GoalFrom(int start) => start == 1 ? inPos : -inPos;

    private int FindStart()
    {
        if (Vector2.Distance(StartPos.Value, -inPos) <= StartReach) return 1;
        return Vector2.Distance(StartPos.Value, inPos) <= StartReach ? 2 : 0;
    }

    private void Release()
    {
        // A quick stroke can be over before the object has followed the finger.
        if (TriggetEnter.Value && HasCrossed(Finger.Point)) EndCut();
        // If the finger is lifted at an end of the line before the object follows it, the animation is hidden, for old scenes.
        if (!FollowsFinger && FromNearerEnd() <= HideReach) animation.Value?.SetActive(false);
        if (mover && resetZ.Value) mover.Position = mover.Position with { z = startZ };
        GiveBackScale();
        Send(onMouseUp);
    }
}
