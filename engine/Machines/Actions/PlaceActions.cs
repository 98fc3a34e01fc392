namespace Kelvo.Engine;

public enum PlaceKind { Position, Turn, Scale }

/// <summary>One of an object's three placements, in its parent or in the world.</summary>
internal static class Placing
{
    public static Vector3 Get(Transform t, PlaceKind what, bool world) => what switch
    {
        PlaceKind.Position => world ? t.Position : t.LocalPosition,
        PlaceKind.Turn => world ? t.EulerAngles : t.LocalEulerAngles,
        _ => world ? t.WorldScale : t.LocalScale,
    };

    /// <summary>A scale is always the local one.</summary>
    public static void Set(Transform t, PlaceKind what, bool world, Vector3 value)
    {
        switch (what)
        {
            case PlaceKind.Position when world: t.Position = value; break;
            case PlaceKind.Position: t.LocalPosition = value; break;
            case PlaceKind.Turn when world: t.EulerAngles = value; break;
            case PlaceKind.Turn: t.LocalEulerAngles = value; break;
            default: t.LocalScale = value; break;
        }
    }

    /// <summary>The whole vector first, then the axes that are given.</summary>
    public static Vector3 Over(Vector3 value, Var<Vector3> to, Var<float> x, Var<float> y, Var<float> z)
    {
        if (to.Bound) value = to.Value;
        if (x.Bound) value.x = x.Value;
        if (y.Bound) value.y = y.Value;
        if (z.Bound) value.z = z.Value;
        return value;
    }
}

/// <summary>Sets position, turn or scale as far as given, then reads it.</summary>
public sealed class Place : RepeatableAction
{
    public OwnerVar target = new();
    public PlaceKind what;
    public bool world;
    public Var<Vector3> to = new();
    public Var<float> x = new(), y = new(), z = new();
    public Var<Vector3> store = new();
    public Var<float> storeX = new(), storeY = new(), storeZ = new();

    protected override void Work()
    {
        if (target.Value is not { Alive: true } o) return;
        var before = Placing.Get(o.Transform, what, world);
        if (to.Bound || x.Bound || y.Bound || z.Bound) Placing.Set(o.Transform, what, world, Placing.Over(before, to, x, y, z));
        var now = Placing.Get(o.Transform, what, world);
        store.Value = now;
        storeX.Value = now.x;
        storeY.Value = now.y;
        storeZ.Value = now.z;
    }
}

/// <summary>Moves, turns or scales over time.</summary>
public sealed class Glide : MachineAction
{
    public OwnerVar target = new();
    public PlaceKind what;
    public bool world;

    /// <summary>The other object whose placement is the goal, in place of the vector; given axes still hold.</summary>
    public Var<SceneObject?> toObject = new();
    public Var<Vector3> to = new();
    public Var<float> x = new(), y = new(), z = new();

    /// <summary>The vector and axes count from where the object stands.</summary>
    public bool relative;
    public Var<float> seconds = 1f;
    public Ease ease = Ease.OutQuad;
    public string? finishEvent;

    private Tween? tween;

    public override void Enter()
    {
        if (target.Value is not { Alive: true } o)
        {
            Finish();
            return;
        }
        var t = o.Transform;
        var from = Read();
        var end = EndFrom(from);
        if (what == PlaceKind.Turn && !relative) from = new(Nearer(from.x, end.x), Nearer(from.y, end.y), Nearer(from.z, end.z));
        tween = Tweens.To(Read, Write, end, seconds.Value).From(from).With(ease).For(t).Then(End);

        Vector3 Read() => Placing.Get(t, what, world);
        void Write(Vector3 value) => Placing.Set(t, what, world, value);
    }

    private Vector3 EndFrom(Vector3 start)
    {
        if (toObject.Value is { Alive: true } other)
        {
            var there = Placing.Get(other.Transform, what, world);
            return Placing.Over(there, new(), x, y, z);
        }
        return relative ? start + Placing.Over(Vector3.Zero, to, x, y, z) : Placing.Over(start, to, x, y, z);
    }

    /// <summary>
    /// Angles are read as 0 to 360, so a tilt of −30 degrees reads as 330. From there, the way to 0 would be nearly a whole turn, so it is
    /// taken as −30 again.
    /// </summary>
    private static float Nearer(float angle, float end) => angle > 180 && angle - end > 180 ? angle - 360 : angle;

    /// <summary>A tween ends silently when its target is destroyed, so the action must finish by itself.</summary>
    public override void Update()
    {
        if (tween is { Done: true }) End();
    }

    private void End()
    {
        Send(finishEvent);
        Finish();
    }

    public override void Exit() => tween?.Stop();
}

/// <summary>Measures between two objects or points.</summary>
public sealed class Distance : RepeatableAction
{
    public OwnerVar from = new();
    public Var<SceneObject?> to = new();

    /// <summary>A point that is given takes the place of the object.</summary>
    public Var<Vector3> fromPoint = new(), toPoint = new();
    public bool ignoreZ = true;
    public Var<float> store = new(), threshold = new();

    /// <summary>The events for a distance at or below the threshold, and above it.</summary>
    public string? near, far;

    protected override void Work()
    {
        if (Point(fromPoint, from.Value) is not { } a || Point(toPoint, to.Value) is not { } b) return;
        if (ignoreZ) b.z = a.z;
        var distance = Vector3.Distance(a, b);
        store.Value = distance;
        if (threshold.Bound) Send(distance <= threshold.Value ? near : far);
    }

    private static Vector3? Point(Var<Vector3> point, SceneObject? o)
    {
        if (point.Bound) return point.Value;
        return o ? o.Transform.Position : null;
    }
}
