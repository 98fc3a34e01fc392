using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>Slides its object within an ellipse towards a target, and lets it drift back.</summary>
public abstract class LookerBase : Script
{
    public enum LookModes { Mouse, Object, MouseAndObject }

    /// <summary>The distance in world units at which it has moved all the way.</summary>
    public float reactionRange = 100;
    public Vector2 initialOffset;

    /// <summary>How far it moves for a target straight to the right, and straight up.</summary>
    public Vector2 axisX = new(1, 0), axisY = new(0, 1);
    public Curve? offsetDependency;
    public LookModes lookMode;
    public Transform? lookObject;
    public Vector3 lookPosition;
    public float lookLag = 5;
    public bool UseMouseEmulator = true;

    /// <summary>The seconds for which a lost target still counts.</summary>
    public float residualTime = 2;

    private MouseEmulator? mouseEmulator;
    private double lastObservationTime = -1;
    private Vector3 lastTargetPos, startingPos, smoothedPos;

    /// <summary>The middle of the ellipse.</summary>
    private Vector3 zeroPos;

    /// <summary>From the unit circle to the ellipse, and back. The way back is all zero when the ellipse is flat.</summary>
    private Matrix4 axesMatrix, axesMatrixInv;

    public bool considerMouse => lookMode != LookModes.Object;
    public bool considerObject => lookMode != LookModes.Mouse;
    public bool ShouldReturnToStartingPos { get; private set; }

    public static Vector3 TransformPoint(Transform? t, Vector3 v) => t ? t.LocalToWorld.MultiplyPoint3x4(v) : v;
    public static Vector3 TransformDirection(Transform? t, Vector3 v) => t ? t.LocalToWorld.MultiplyVector(v) : v;
    public static Vector3 InverseTransformPoint(Transform? t, Vector3 v) => t ? t.WorldToLocal.MultiplyPoint3x4(v) : v;
    public static Vector3 InverseTransformDirection(Transform? t, Vector3 v) => t ? t.WorldToLocal.MultiplyVector(v) : v;

    /// <summary>Takes the present place as the one to drift back to.</summary>
    public void Restart() => OnStart();

    protected override void OnStart()
    {
        startingPos = Transform.LocalPosition;
        lastTargetPos = startingPos;
        smoothedPos = startingPos;
        zeroPos = startingPos + (Vector3)initialOffset;
        if (offsetDependency is not { Count: > 0 }) offsetDependency = Curve.Smooth(0, 0, 1, 1);
        axesMatrix = Matrix4.Identity with { m00 = axisX.x, m10 = axisX.y, m01 = axisY.x, m11 = axisY.y };
        axesMatrixInv = axesMatrix.Inverse;
    }

    protected override void OnUpdate()
    {
        var way = GetTarget() - zeroPos;
        way.z = 0;
        var offset = ShouldReturnToStartingPos ? way : Offset(way);
        var goal = zeroPos + offset;
        smoothedPos = (smoothedPos * lookLag + goal) / (lookLag + 1);
        Transform.LocalPosition = smoothedPos;
    }

    /// <summary>
    /// The place lies on the ellipse that the two axes span. There is no offset when it has no size or nothing is in range.
    /// </summary>
    private Vector3 Offset(Vector3 way)
    {
        var isFlat = axesMatrixInv.m33 == 0;
        if (reactionRange <= 0 || isFlat) return default;
        var share = Mathf.Clamp01(TransformDirection(Transform.Parent, way).Magnitude / reactionRange);
        var aim = axesMatrixInv.MultiplyVector(way.Normalized).Normalized;
        return axesMatrix.MultiplyVector(aim * offsetDependency!.Evaluate(share));
    }

    private Vector3 GetTarget()
    {
        ShouldReturnToStartingPos = false;
        if (SeenPoint() is { } seen)
        {
            lastObservationTime = Time.Now;
            lastTargetPos = InverseTransformPoint(Transform.Parent, seen);
            return lastTargetPos;
        }
        if (Remembers) return lastTargetPos;
        if (ObjectPoint() is { } fallback) return InverseTransformPoint(Transform.Parent, fallback);
        ShouldReturnToStartingPos = true;
        return startingPos;
    }

    private bool Remembers => lastObservationTime >= 0 && Time.Now <= lastObservationTime + residualTime;

    /// <summary>The world point that it follows now, and remembers for a while.</summary>
    protected abstract Vector3? SeenPoint();

    protected Vector3? ObjectPoint() => considerObject && lookObject ? TransformPoint(lookObject, lookPosition) : null;

    protected Vector3? PressedPoint()
    {
        if (!considerMouse) return null;
        if (!UseMouseEmulator)
            return Input.MouseHeld() && Camera.Main ? Camera.Main.ScreenToWorld(Input.MousePosition) : null;
        if (!mouseEmulator) mouseEmulator = MouseEmulator.Instance;
        return mouseEmulator && mouseEmulator.GetButton(0) ? mouseEmulator.GetPos() : null;
    }
}
