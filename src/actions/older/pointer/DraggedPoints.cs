using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Each time its state is entered, gives a scale one step larger, up to a limit. It never finishes.</summary>
public sealed class ScaleOnMouseDrag : MachineAction
{
    private const float Depth = 0.005f;

    /// <summary>The present scale.</summary>
    public Var<float> scaleX = new(), scaleY = new();

    /// <summary>The limits of the scale.</summary>
    public Var<float> scaleXForMult = new(), scaleYForMult = new();

    /// <summary>The size of a step.</summary>
    public Var<float> scaleSpeed = new();
    public Var<Vector3> ResScale = new();

    public override void Enter()
    {
        var canGrow = scaleX.Value < scaleXForMult.Value && scaleY.Value < scaleYForMult.Value;
        ResScale.Value = canGrow
            ? new(scaleX.Value + scaleSpeed.Value, scaleY.Value + scaleSpeed.Value, Depth)
            : new(scaleXForMult.Value, scaleYForMult.Value, Depth);
    }
}

/// <summary>Keeps a dragged point away from the sphere collider of the object "GUSAK", the tap of the washing games.</summary>
public abstract class PointOutsideZone : MachineAction
{
    public Var<float> MouseX = new(), MouseY = new();
    public Var<Vector3> ResPos = new();

    private SphereCollider? zone;
    private Vector2 centre;

    protected abstract float Depth { get; }

    public override void Enter()
    {
        zone = Search.Find("GUSAK")?.GetComponent<SphereCollider>();
        if (zone) centre = zone.Transform.TransformPoint(zone.Center);
    }

    public override void Update()
    {
        var point = new Vector2(MouseX.Value, MouseY.Value);
        if (zone) point = PushOut(point, centre, zone.Radius);
        ResPos.Value = new(point.x, point.y, Depth);
    }

    protected abstract Vector2 PushOut(Vector2 point, Vector2 centre, float radius);
}

/// <summary>
/// Pushes a point in the lower half of an upright oval down to its edge; one in the upper half only sinks. The oval leaves room for the
/// owner's capsule collider.
/// </summary>
public sealed class JD1_TestMousePos : PointOutsideZone
{
    private const float Narrowing = 1.7f, RadiusDivisor = 1.5f;

    private float halfHeight;

    protected override float Depth => 750;

    public override void Enter()
    {
        base.Enter();
        halfHeight = Owner.GetComponent<CapsuleCollider>()?.Height / 2 ?? 0;
    }

    protected override Vector2 PushOut(Vector2 point, Vector2 centre, float radius)
    {
        var reach = radius / RadiusDivisor + halfHeight;
        // This is right only while the point and the centre are on the same side of x = 0. It stays so for old scenes.
        var aside = MathF.Abs(point.x) - MathF.Abs(centre.x);
        var narrowed = Narrowing * aside;
        if (MathF.Abs(narrowed) > reach) return point;
        var edge = MathF.Sqrt(reach * reach - narrowed * narrowed);
        var height = MathF.Sqrt((point - centre).SqrMagnitude - aside * aside);
        return height < edge ? point with { y = point.y - (edge - height) } : point;
    }
}

/// <summary>Pushes the point out onto a circle; from the very centre it goes down.</summary>
public sealed class JD2_TestMousePos : PointOutsideZone
{
    protected override float Depth => 50;

    protected override Vector2 PushOut(Vector2 point, Vector2 centre, float radius)
    {
        if (Vector2.Distance(point, centre) > radius) return point;
        var outwards = point == centre ? Vector2.Down : (point - centre).Normalized;
        return centre + outwards * radius;
    }
}
