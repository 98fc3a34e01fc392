using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>
/// Moves its object a little towards a target, but never out of an ellipse. Without a target, the object slowly returns to its first place.
/// </summary>
public abstract class LookerBase : Script
{
    public enum LookModes { Mouse, Object, MouseAndObject }

    /// <summary>When the target is at least this far away, in world units, the object moves to the edge of the ellipse.</summary>
    public float reactionRange = 100;

    /// <summary>The way from the object's first place to the middle of the ellipse.</summary>
    public Vector2 initialOffset;

    /// <summary>The two axes of the ellipse: the object's offset for a target on the right, and for a target above.</summary>
    public Vector2 axisX = new(1, 0), axisY = new(0, 1);

    /// <summary>
    /// How far the object moves towards the edge of the ellipse, from 0 to 1. The curve reads the target's distance as a share of <see
    /// cref="reactionRange"/>.
    /// </summary>
    public Curve? offsetDependency;
    public LookModes lookMode;
    public Transform? lookObject;

    /// <summary>The point at which to look, in the local coordinates of <see cref="lookObject"/>.</summary>
    public Vector3 lookPosition;

    /// <summary>How slowly the object moves. With a lag of 5, each frame covers one sixth of the remaining way.</summary>
    public float lookLag = 5;
    public bool UseMouseEmulator = true;

    /// <summary>For this many seconds after a point is no longer seen, the object behaves as if the point were still there.</summary>
    public float residualTime = 2;

    private MouseEmulator? mouseEmulator;
    private double lastObservationTime = -1;
    private Vector3 lastTargetPos;
    private bool started;

    /// <summary>The object's first place and its present place. A copy gets both from its original.</summary>
    [Authored] private Vector3 startingPos, smoothedPos;

    /// <summary>The middle of the ellipse.</summary>
    private Vector3 zeroPos;

    /// <summary>
    /// The first matrix turns the unit circle into the ellipse, and the second matrix is its inverse. For a flat ellipse there is no
    /// inverse, and the second matrix is all zero.
    /// </summary>
    private Matrix4 axesMatrix, axesMatrixInv;

    public bool considerMouse => lookMode != LookModes.Object;
    public bool considerObject => lookMode != LookModes.Mouse;
    public bool ShouldReturnToStartingPos { get; private set; }

    public static Vector3 TransformPoint(Transform? t, Vector3 v) => t ? t.LocalToWorld.MultiplyPoint3x4(v) : v;
    public static Vector3 TransformDirection(Transform? t, Vector3 v) => t ? t.LocalToWorld.MultiplyVector(v) : v;
    public static Vector3 InverseTransformPoint(Transform? t, Vector3 v) => t ? t.WorldToLocal.MultiplyPoint3x4(v) : v;
    public static Vector3 InverseTransformDirection(Transform? t, Vector3 v) => t ? t.WorldToLocal.MultiplyVector(v) : v;

    /// <summary>From now on, the object returns to its present place when there is no target.</summary>
    public void Restart()
    {
        startingPos = Transform.LocalPosition;
        smoothedPos = startingPos;
        OnStart();
    }

    /// <summary>Looks straight ahead at once, and forgets the point that was seen last.</summary>
    public void LookStraightAhead()
    {
        // A new object, or one that was never switched on, does not know its first place yet.
        if (!started) OnStart();
        lastObservationTime = -1;
        smoothedPos = startingPos;
        Transform.LocalPosition = startingPos;
    }

    protected override void OnStart()
    {
        started = true;
        // A copy of an object that looks aside begins where its original was. It keeps the first place of the original.
        var looksAside = Transform.LocalPosition == smoothedPos;
        if (!looksAside) startingPos = Transform.LocalPosition;
        lastTargetPos = startingPos;
        smoothedPos = Transform.LocalPosition;
        zeroPos = startingPos + (Vector3)initialOffset;
        if (offsetDependency is not { Count: > 0 }) offsetDependency = Curve.Smooth(0, 0, 1, 1);
        axesMatrix = Matrix4.Identity with { m00 = axisX.x, m10 = axisX.y, m01 = axisY.x, m11 = axisY.y };
        axesMatrixInv = axesMatrix.Inverse;
    }

    protected override void OnUpdate()
    {
        var target = GetTarget();
        ShouldReturnToStartingPos = target == null;
        var goal = target is { } point ? zeroPos + Offset(point - zeroPos) : startingPos;
        smoothedPos = (smoothedPos * lookLag + goal) / (lookLag + 1);
        Transform.LocalPosition = smoothedPos;
    }

    /// <summary>
    /// Returns how far the object moves from the middle of the ellipse, when <paramref name="way"/> leads from there to the target. For a
    /// flat ellipse, the object does not move.
    /// </summary>
    private Vector3 Offset(Vector3 way)
    {
        way.z = 0;
        var distance = TransformDirection(Transform.Parent, way).Magnitude;

        // The inverse of a flat ellipse is all zero. In any other inverse, m33 is 1.
        var isFlat = axesMatrixInv.m33 == 0;
        if (distance == 0 || isFlat) return default;
        var share = Mathf.Clamp01(distance / reactionRange);
        var aim = axesMatrixInv.MultiplyVector(way.Normalized).Normalized;
        return axesMatrix.MultiplyVector(aim * offsetDependency!.Evaluate(share));
    }

    /// <summary>
    /// Returns a position in the coordinates of the object's parent: the point that is seen now, or the point that is remembered, or the
    /// place of <see cref="lookObject"/>. Returns null when there is none of them.
    /// </summary>
    private Vector3? GetTarget()
    {
        if (SeenPoint() is { } seen)
        {
            lastObservationTime = Time.Now;
            lastTargetPos = InverseTransformPoint(Transform.Parent, seen);
            return lastTargetPos;
        }
        var looksOnlyAtObject = !considerMouse && lookObject;
        if (Remembers && !looksOnlyAtObject) return lastTargetPos;
        return ObjectPoint() is { } place ? InverseTransformPoint(Transform.Parent, place) : null;
    }

    private bool Remembers => lastObservationTime >= 0 && Time.Now <= lastObservationTime + residualTime;

    /// <summary>Returns the point in the world that is seen now, or null.</summary>
    protected abstract Vector3? SeenPoint();

    protected Vector3? ObjectPoint() => considerObject && lookObject ? TransformPoint(lookObject, lookPosition) : null;

    protected Vector3? PressedPoint()
    {
        if (!considerMouse) return null;
        return UseMouseEmulator ? EmulatorPoint() : MousePoint();
    }

    private Vector3? EmulatorPoint()
    {
        if (!mouseEmulator) mouseEmulator = MouseEmulator.Instance;
        if (!mouseEmulator || !mouseEmulator.GetButton(0)) return null;
        return mouseEmulator.GetPos();
    }

    private static Vector3? MousePoint()
    {
        if (!Input.MouseHeld() || !Camera.Main) return null;
        return Camera.Main.ScreenToWorld(Input.MousePosition);
    }
}
