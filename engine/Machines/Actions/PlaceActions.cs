namespace Kelvo.Engine;

public enum PlaceKind { Position, Turn, Scale }

/// <summary>Reads and writes an object's position, turn or scale, as seen from its parent or from the world.</summary>
internal static class Placing
{
    public static Vector3 Get(Transform t, PlaceKind what, bool world) => what switch
    {
        PlaceKind.Position => world ? t.Position : t.LocalPosition,
        PlaceKind.Turn => world ? t.EulerAngles : t.LocalEulerAngles,
        _ => world ? t.WorldScale : t.LocalScale,
    };

    public static void Set(Transform t, PlaceKind what, bool world, Vector3 value)
    {
        switch (what)
        {
            case PlaceKind.Position when world: t.Position = value; break;
            case PlaceKind.Position: t.LocalPosition = value; break;
            case PlaceKind.Turn when world: t.EulerAngles = value; break;
            case PlaceKind.Turn: t.LocalEulerAngles = value; break;
            case PlaceKind.Scale when world: t.WorldScale = value; break;
            default: t.LocalScale = value; break;
        }
    }

    /// <summary>Replaces the axes that are given.</summary>
    public static Vector3 WithAxes(Vector3 value, Var<float> x, Var<float> y, Var<float> z)
    {
        if (x.Bound) value.x = x.Value;
        if (y.Bound) value.y = y.Value;
        if (z.Bound) value.z = z.Value;
        return value;
    }
}

/// <summary>Sets an object's position, turn or scale when a value is given, and then reads it.</summary>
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
        if (to.Bound || x.Bound || y.Bound || z.Bound)
        {
            var start = to.Bound ? to.Value : Placing.Get(o.Transform, what, world);
            Placing.Set(o.Transform, what, world, Placing.WithAxes(start, x, y, z));
            // An object that is only moved sideways, or only once, can fall at the same time.
            var isHeld = everyFrame && what == PlaceKind.Position && (to.Bound || y.Bound);
            if (isHeld) o.Transform.StopFalling();
        }
        var now = Placing.Get(o.Transform, what, world);
        store.Value = now;
        storeX.Value = now.x;
        storeY.Value = now.y;
        storeZ.Value = now.z;
    }
}

/// <summary>Moves, turns or scales an object over time.</summary>
public sealed class Glide : MachineAction
{
    public OwnerVar target = new();
    public PlaceKind what;
    public bool world;

    /// <summary>The object glides to the position, turn or scale of this other object, and "to" is ignored.</summary>
    public Var<SceneObject?> toObject = new();
    public Var<Vector3> to = new();

    /// <summary>Each axis that is given replaces that axis of "to" or of the other object.</summary>
    public Var<float> x = new(), y = new(), z = new();

    /// <summary>
    /// When true, the values of "to", x, y and z are added to the present position, turn or scale. With "toObject", this has no effect.
    /// </summary>
    public bool relative;
    public Var<float> seconds = 1f;
    public Ease ease = Ease.OutQuad;

    /// <summary>Also sent at once when the object is missing, because the graph may wait for it.</summary>
    public string? finishEvent;

    private Tween? tween;

    private SceneObject? Goal => toObject.Value is { Alive: true } goal ? goal : null;
    private bool IsRelative => relative && Goal == null;

    /// <summary>
    /// A turn is always written whole. Its angles cannot be read back one by one: a turn by 100, 10 and 0 degrees is reported as 80, 190,
    /// 180.
    /// </summary>
    private bool IsWhole => to.Bound || toObject.Bound || what == PlaceKind.Turn;

    public override string? Check() => to.Bound && toObject.Bound ? "\"to\" has no effect beside \"toObject\"" : null;

    public override void Enter()
    {
        if (target.Value is not { Alive: true } o)
        {
            End();
            return;
        }
        var t = o.Transform;
        var start = Read();
        var end = EndFrom(start);
        if (what == PlaceKind.Turn) start = new(StartOfTurn(start.x, end.x), StartOfTurn(start.y, end.y), StartOfTurn(start.z, end.z));
        // The id tells other code what the tween changes.
        tween = Tweens.To(Read, Write, end, seconds.Value).From(start).With(ease).For(t).As(what).Then(End);

        Vector3 Read() => Placing.Get(t, what, world);
        void Write(Vector3 value)
        {
            Placing.Set(t, what, world, IsWhole ? value : WithGivenAxes(Read(), value));
            // An object that only glides sideways can fall at the same time.
            var isCarried = IsWhole || y.Bound;
            if (what == PlaceKind.Position && isCarried) t.StopFalling();
        }
    }

    /// <summary>Leaves the other axes alone, because a second action may move them at the same time.</summary>
    private Vector3 WithGivenAxes(Vector3 now, Vector3 value) =>
        new(x.Bound ? value.x : now.x, y.Bound ? value.y : now.y, z.Bound ? value.z : now.z);

    private Vector3 EndFrom(Vector3 start)
    {
        if (Goal is { } goal) return Placing.WithAxes(Placing.Get(goal.Transform, what, world), x, y, z);
        if (IsRelative) return start + Placing.WithAxes(to.Bound ? to.Value : Vector3.Zero, x, y, z);
        return Placing.WithAxes(to.Bound ? to.Value : start, x, y, z);
    }

    /// <summary>
    /// A transform reports its angles as 0 to 360, so a tilt of −30 degrees is read as 330. Such an angle must not cause a long turn that
    /// nobody has asked for.
    /// </summary>
    private float StartOfTurn(float angle, float end)
    {
        if (IsRelative) return angle;
        // An angle above 180 may be a negative tilt. A turn from 330 to 0 becomes a turn from −30 to 0.
        if (angle > 180 && angle - end > 180) return angle - 360;
        // The angle of another object may be a negative tilt too. A turn from 0 to 330 becomes a turn from 360 to 330.
        var isEndReadFromObject = Goal != null;
        if (isEndReadFromObject && end - angle > 180) return angle + 360;
        return angle;
    }

    /// <summary>A tween is stopped when its object is destroyed. A stopped tween does not call <see cref="End"/> itself.</summary>
    public override void Update()
    {
        if (tween is { Stopped: true }) End();
    }

    private void End()
    {
        Send(finishEvent);
        Finish();
    }

    public override void Exit() => tween?.Stop();
}

/// <summary>Measures the distance between two objects or points.</summary>
public sealed class Distance : RepeatableAction
{
    public OwnerVar from = new();
    public Var<SceneObject?> to = new();

    /// <summary>A point that is given is used instead of the object's position.</summary>
    public Var<Vector3> fromPoint = new(), toPoint = new();
    public bool ignoreZ = true;
    public Var<float> store = new(), threshold = new();

    /// <summary>"Near" is sent for a distance up to the threshold, and "far" for a longer distance.</summary>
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
