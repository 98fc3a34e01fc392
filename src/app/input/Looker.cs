using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>Moves a pupil or head a little towards where the child touches, or towards an object, and lets it drift back.</summary>
public sealed class Looker : Script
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

    /// <summary>Seconds for which a lost target still counts.</summary>
    public float residualTime = 2;

    private MouseEmulator? mouse_emulator;
    private double last_observation_time = -1;
    private Vector3 last_target_pos, starting_pos, zero_pos, prev_p;
    private Matrix4 axes_matrix, axes_matrix_inv;

    public bool considerMouse => lookMode != LookModes.Object;
    public bool considerObject => lookMode != LookModes.Mouse;
    public bool ShouldReturnToStartingPos { get; private set; }

    public static Vector3 TransformPoint(Transform? t, Vector3 v) => t ? t.LocalToWorld.MultiplyPoint3x4(v) : v;
    public static Vector3 TransformDirection(Transform? t, Vector3 v) => t ? t.LocalToWorld.MultiplyVector(v) : v;
    public static Vector3 InverseTransformPoint(Transform? t, Vector3 v) => t ? t.WorldToLocal.MultiplyPoint3x4(v) : v;
    public static Vector3 InverseTransformDirection(Transform? t, Vector3 v) => t ? t.WorldToLocal.MultiplyVector(v) : v;

    protected override void OnStart()
    {
        starting_pos = last_target_pos = prev_p = Transform.LocalPosition;
        zero_pos = starting_pos + (Vector3)initialOffset;
        if (offsetDependency is not { Count: > 0 }) offsetDependency = Curve.Smooth(0, 0, 1, 1);
        axes_matrix = Matrix4.Identity with { m00 = axisX.x, m10 = axisX.y, m01 = axisY.x, m11 = axisY.y };
        axes_matrix_inv = axes_matrix.Inverse;
    }

    protected override void OnUpdate()
    {
        var way = GetTarget() - zero_pos;
        way.z = 0;
        var goal = zero_pos + (ShouldReturnToStartingPos ? way : Offset(way));
        prev_p = (prev_p * lookLag + goal) / (lookLag + 1);
        Transform.LocalPosition = prev_p;
    }

    /// <summary>On the ellipse that the two axes span. None when it has no size or nothing is in range.</summary>
    private Vector3 Offset(Vector3 way)
    {
        if (reactionRange <= 0 || axes_matrix_inv.m33 == 0) return default;
        var share = Mathf.Clamp01(TransformDirection(Transform.Parent, way).Magnitude / reactionRange);
        var aim = axes_matrix_inv.MultiplyVector(way.Normalized * share).Normalized;
        return axes_matrix.MultiplyVector(aim * offsetDependency!.Evaluate(share));
    }

    private Vector3 GetTarget()
    {
        ShouldReturnToStartingPos = false;
        if (SeenPoint() is { } seen)
        {
            last_observation_time = Time.Now;
            return last_target_pos = InverseTransformPoint(Transform.Parent, seen);
        }
        if (last_observation_time >= 0 && Time.Now <= last_observation_time + residualTime) return last_target_pos;
        ShouldReturnToStartingPos = true;
        return starting_pos;
    }

    private Vector3? SeenPoint()
    {
        if (considerMouse && PressedPoint() is { } touched) return touched;
        return considerObject && lookObject ? TransformPoint(lookObject, lookPosition) : null;
    }

    private Vector3? PressedPoint()
    {
        if (!UseMouseEmulator)
            return Input.MouseHeld() && Camera.Main ? Camera.Main.ScreenToWorld(Input.MousePosition) : null;
        if (!mouse_emulator) mouse_emulator = MouseEmulator.Instance;
        return mouse_emulator && mouse_emulator.GetButton(0) ? mouse_emulator.GetPos() : null;
    }
}
