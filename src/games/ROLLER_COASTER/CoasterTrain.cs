using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Keeps the wagons on the rail. The wagons are the children of the train, and follow a lead object that the graph moves. The camera stands
/// still, and the whole track moves instead, so that the sky, the waiting friends and the celebration can stay where they are.
/// </summary>
public sealed class CoasterTrain : Script
{
    /// <summary>The distance from the middle of a wagon to each of its axles.</summary>
    private const float Axle = 110;

    /// <summary>The wagons are this much farther apart for each radian of an upward bend.</summary>
    private const float RoomInBends = 300;

    /// <summary>The higher this number is, the more closely the train follows the lead object.</summary>
    private const float Briskness = 5;

    /// <summary>At this distance from a station, the view has fully zoomed out.</summary>
    private const float ZoomingWay = 1500;

    /// <summary>
    /// Distances from the upper half of a loop. Nearer than <see cref="InLoop"/>, the view stays at <see cref="loopMiddle"/>. Farther away
    /// than <see cref="BeforeLoop"/>, the view follows the climb. Between the two, the view changes over smoothly.
    /// </summary>
    private const float InLoop = 1100, BeforeLoop = 2400;

    /// <summary>In an upward bend of this many radians, the riders are ducked as far as they can be.</summary>
    private const float DuckingBend = 0.5f;
    private const float DuckedScale = 0.74f, DuckedBy = 36;
    private const float HitchHeight = 76, HitchWay = 175, BehindWagons = 30;

    public CoasterTrack? track;
    public Transform? lead;

    /// <summary>The line that joins the wagons. It lies behind them, so it is only seen between the wagons.</summary>
    public LineRenderer? coupling;
    public float wagonsApart = 420;

    /// <summary>The track's scale between stations.</summary>
    public float ridingScale = 0.62f;

    /// <summary>When the train stands at a station, its middle is shown here.</summary>
    public Vector3 standsAt;

    /// <summary>When the train climbs, the view climbs by this share of the height.</summary>
    public float followsClimb = 0.8f;

    /// <summary>In a loop, the view stays at this height, so that the whole loop is seen.</summary>
    public float loopMiddle = 720;

    /// <summary>How far along the route the lead object is.</summary>
    private float goal;

    /// <summary>How far along the route the middle of the train is. The train trails behind the lead object.</summary>
    private float distance;
    private float seatHeight;

    protected override void OnStart()
    {
        distance = track?.Route.Stops[0].Distance ?? 0;
        goal = distance;
        if (Transform.ChildCount > 0) seatHeight = SeatOf(Transform.GetChild(0)).LocalPosition.y;
    }

    protected override void OnLateUpdate()
    {
        if (!track || !lead) return;
        var route = track.Route;
        goal = route.Advance(goal, lead.LocalPosition);
        // The train trails behind the lead object, which softens the start, the stop, and the change of speed from arc to arc.
        distance = Mathf.Lerp(distance, goal, Briskness * Time.Delta);
        var bend = UpwardBend(route);
        var apart = wagonsApart + RoomInBends * bend;
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            var middle = distance + ((Transform.ChildCount - 1) / 2f - i) * apart;
            var rear = route.PointAt(middle - Axle);
            var front = route.PointAt(middle + Axle);
            var wagon = Transform.GetChild(i);
            wagon.LocalPosition = ((rear + front) / 2) with { z = wagon.LocalPosition.z };
            wagon.LocalEulerAngles = new(0, 0, Vector2.Heading(front - rear));
            Duck(SeatOf(wagon), Mathf.SmoothStep(0, 1, bend / DuckingBend));
        }
        Couple();
        Show(track.Transform, route);
    }

    private void Couple()
    {
        coupling?.SetPoints([.. Transform.Children.SelectMany(wagon => new[] { Hitch(wagon, HitchWay), Hitch(wagon, -HitchWay) })]);
    }

    private static Vector3 Hitch(Transform wagon, float x) =>
        (wagon.LocalPosition + wagon.LocalRotation * new Vector3(x, HitchHeight, 0)) with { z = BehindWagons };

    private static Transform SeatOf(Transform wagon) => wagon.GetChild(0);

    /// <summary>Presses a rider into the seat. Otherwise the heads of the riders would meet in the middle of a loop.</summary>
    private void Duck(Transform seat, float share)
    {
        var scale = Mathf.Lerp(1, DuckedScale, share);
        seat.LocalScale = new(scale, scale, 1);
        seat.LocalPosition = seat.LocalPosition with { y = seatHeight - DuckedBy * share };
    }

    /// <summary>
    /// How much the rail bends upwards, in radians. In such a bend the tops of the wagons lean together, so the wagons need more room.
    /// </summary>
    private float UpwardBend(CoasterRoute route)
    {
        var behind = route.PointAt(distance - wagonsApart);
        var here = route.PointAt(distance);
        var ahead = route.PointAt(distance + wagonsApart);
        // The cross product of two directions is the sine of the angle between them. It is negative in a downward bend.
        var sine = Vector3.Cross((here - behind).Normalized, (ahead - here).Normalized).z;
        return MathF.Asin(Math.Clamp(sine, 0, 1));
    }

    private void Show(Transform park, CoasterRoute route)
    {
        var fromStation = float.MaxValue;
        foreach (var stop in route.Stops) fromStation = MathF.Min(fromStation, MathF.Abs(stop.Distance - distance));
        var scale = Mathf.SmoothStep(1, ridingScale, fromStation / ZoomingWay);
        // The middle between two points of the track moves more smoothly than one point would.
        var seen = (route.PointAt(distance - wagonsApart) + route.PointAt(distance + wagonsApart)) / 2;
        park.LocalScale = new(scale, scale, 1);
        var outOfLoop = (FromOverhang(route) - InLoop) / (BeforeLoop - InLoop);
        var height = Mathf.SmoothStep(loopMiddle, seen.y * followsClimb, outOfLoop);
        park.LocalPosition = standsAt - new Vector3(seen.x, height, 0) * scale;
    }

    /// <summary>The distance to the nearest piece of track that runs backwards. Such a piece is the upper half of a loop.</summary>
    private float FromOverhang(CoasterRoute route)
    {
        // A loop that is farther away than BeforeLoop has no effect on the view.
        var nearest = BeforeLoop;
        for (var i = 1; i < route.Points.Count; i++)
            if (route.Points[i].x < route.Points[i - 1].x) nearest = MathF.Min(nearest, MathF.Abs(i * CoasterRoute.Step - distance));
        return nearest;
    }
}
