using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Stores a scale that is one step larger than the present scale, up to a limit. The action never finishes.</summary>
public sealed class ScaleOnMouseDrag : MachineAction
{
    /// <summary>The thing is almost flat, so that it does not mingle with things in front of it and behind it.</summary>
    private const float ScaleZ = 0.005f;

    /// <summary>The present scale.</summary>
    public Var<float> scaleX = new(), scaleY = new();

    /// <summary>The limits of the scale.</summary>
    public Var<float> scaleXForMult = float.MaxValue, scaleYForMult = float.MaxValue;

    /// <summary>The step that is added to the scale.</summary>
    public Var<float> scaleSpeed = new();
    public Var<Vector3> ResScale = new();

    public override void Enter()
    {
        var canGrow = scaleX.Value < scaleXForMult.Value && scaleY.Value < scaleYForMult.Value;
        ResScale.Value = canGrow
            ? new(scaleX.Value + scaleSpeed.Value, scaleY.Value + scaleSpeed.Value, ScaleZ)
            : new(scaleXForMult.Value, scaleYForMult.Value, ScaleZ);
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
        if (zone) point = Moved(point, centre, zone.Radius);
        ResPos.Value = new(point.x, point.y, Depth);
    }

    protected abstract Vector2 Moved(Vector2 point, Vector2 centre, float radius);
}

/// <summary>
/// Lets a dragged point slip past the tap. While the mouse goes from the top of an upright oval to its middle, the point hurries ahead to
/// the oval's lower edge. There it waits until the mouse has left the oval.
/// </summary>
public sealed class JD1_TestMousePos : PointOutsideZone
{
    private const float HeightToWidth = 1.7f, RadiusDivisor = 1.5f;

    private float capsuleHalfHeight;

    protected override float Depth => 750;

    public override void Enter()
    {
        base.Enter();
        capsuleHalfHeight = Owner.GetComponent<CapsuleCollider>()?.Height / 2 ?? 0;
    }

    protected override Vector2 Moved(Vector2 point, Vector2 centre, float radius)
    {
        var (aside, height) = Distances(point, centre);
        var ovalHalfHeight = radius / RadiusDivisor + capsuleHalfHeight;
        var stretched = HeightToWidth * aside;
        if (MathF.Abs(stretched) > ovalHalfHeight) return point;

        var edge = MathF.Sqrt(ovalHalfHeight * ovalHalfHeight - stretched * stretched);
        var distanceToEdge = edge - height;
        return distanceToEdge > 0 ? point with { y = point.y - distanceToEdge } : point;
    }

    /// <summary>
    /// Returns how far the point lies beside the centre, and how far above or below it. Both distances are wrong on purpose if the point
    /// and the centre lie on different sides of x = 0.
    /// </summary>
    private static (float aside, float height) Distances(Vector2 point, Vector2 centre)
    {
        var aside = MathF.Abs(point.x) - MathF.Abs(centre.x);
        return (aside, MathF.Sqrt((point - centre).SqrMagnitude - aside * aside));
    }
}

/// <summary>Pushes a point inside a circle out to the circle's edge. A point exactly at the centre is pushed down.</summary>
public sealed class JD2_TestMousePos : PointOutsideZone
{
    protected override float Depth => 50;

    protected override Vector2 Moved(Vector2 point, Vector2 centre, float radius)
    {
        if (Vector2.Distance(point, centre) > radius) return point;
        var outwards = point == centre ? Vector2.Down : (point - centre).Normalized;
        return centre + outwards * radius;
    }
}
