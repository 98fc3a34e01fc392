using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Finds the planet that the child is steering for; one that merely drifts past gives way, so that the ship hides none of its foods.
/// Arrivals are measured from its object, which trails the ship: the distance check cannot see what is very near.
/// </summary>
public sealed class ShipRadar : Script
{
    private const float ConeDegrees = 28, NearestAim = 300, FarthestAim = 480, LookAhead = 1300, Leeway = 8;
    private const float ClearOfShip = 640, ClearOfPlanet = 700, GiveWaySpeed = 800, PlanetRadius = 380;

    // Each still brings the ship nearer; at a right angle it could swing to and fro for ever.
    private static readonly float[] Detours = [0, 20, -20, 40, -40, 60, -60];

    public SceneObject arrows = null!, signpost = null!;

    private Var<bool> steering = new();
    private Var<Vector3> direction = new();
    private ArrayVar<SceneObject?> flying = new(), ahead = new();

    /// <summary>A point of the view to hold: towards the nearest right planet, or onward while none is about, round wrong ones.</summary>
    public Vector2 Aim
    {
        get
        {
            var places = flying.Transforms().ToLookup(IsRight, each => (Vector2)each.Position);
            var onward = (direction.Value == Vector3.Zero ? Vector2.Right : (Vector2)direction.Value) * LookAhead;
            var way = places[true].DefaultIfEmpty(onward).MinBy(place => place.Magnitude);
            var inTheWay = places[false].Where(place => place.Magnitude < MathF.Min(way.Magnitude, LookAhead));
            var clear = Detours.Select(degrees => FoodShapes.RotateV2(way, degrees))
                .FirstOrDefault(course => inTheWay.All(place => Vector2.Angle(course, place) > ConeDegrees + Leeway), way);
            return clear.Normalized * Math.Clamp(way.Magnitude, NearestAim, FarthestAim);
        }
    }

    private static Vector2 HalfView => Camera.Main is { } view ? new(view.Size * view.Aspect, view.Size) : Vector2.Zero;

    public void ShowTheWay()
    {
        var found = flying.Transforms().Exists(planet => IsRight(planet) && IsInView(planet, margin: 0));
        (arrows.ActiveSelf, signpost.ActiveSelf) = (found, !found);
        var way = Aim;
        signpost.Transform.Rotation = Quaternion.Euler(0, 0, float.RadiansToDegrees(MathF.Atan2(way.y, way.x)));
        Hints.Next(() => Hint.Stroke(Aim / 2, Aim));
    }

    /// <summary>Puts the first two planets on either side of the ship, where the window cuts neither.</summary>
    public void FitIntoView()
    {
        var planets = flying.Transforms();
        var x = MathF.Min(HalfView.x - PlanetRadius, 860);
        // A narrow window has room for them only below the ship's rim.
        var berth = new Vector2(MathF.CopySign(x, planets[0].Position.x), x < ClearOfPlanet ? -380 : 0);
        foreach (var (i, planet) in planets.Index()) planet.Position = new(i == 0 ? berth.x : -berth.x, berth.y, planet.Position.z);
    }

    protected override void OnStart()
    {
        direction = Globals.Find<Vector3>("SPACE_TRIP/direction")!;
        steering = Globals.Find<bool>("SPACE_TRIP/steering")!;
        flying = (ArrayVar<SceneObject?>)Globals.Find("SPACE_TRIP/flying")!;
        ahead = (ArrayVar<SceneObject?>)Globals.Find("SPACE_TRIP/ahead")!;
    }

    protected override void OnLateUpdate()
    {
        Transform.Position = direction.Value * -JW_SPA_ArrayDistanceCheck.Nearest;
        ahead.Clear();
        var goal = SteeredFor();
        foreach (var planet in flying.Items)
        {
            if (!planet || !steering.Value) continue;
            if (planet == goal) ahead.Items.Add(planet);
            else GiveWay(planet.Transform, Vector2.Zero, ClearOfShip);
            foreach (var other in flying.Items)
                if (other && other != planet) GiveWay(planet.Transform, other.Transform.Position, ClearOfPlanet);
        }
    }

    private static bool IsRight(Transform planet) => planet.FoodHolder()?.ChildCount == Globals.Get<int>("SPACE_TRIP/number");

    private static bool IsInView(Transform planet, float margin) =>
        MathF.Abs(planet.Position.x) < HalfView.x + margin && MathF.Abs(planet.Position.y) < HalfView.y + margin;

    /// <summary>Of the planets in sight, the one nearest to the course.</summary>
    private SceneObject? SteeredFor()
    {
        if (direction.Value == Vector3.Zero) return null;
        var (goal, least) = (default(SceneObject), ConeDegrees);
        foreach (var planet in flying.Items)
        {
            if (!planet || planet.Transform.FoodHolder() is not { ChildCount: > 0 } || !IsInView(planet.Transform, PlanetRadius)) continue;
            var off = Vector2.Angle(direction.Value, planet.Transform.Position);
            if (off <= least) (goal, least) = (planet, off);
        }
        return goal;
    }

    private static void GiveWay(Transform planet, Vector2 obstacle, float clearance)
    {
        var apart = (Vector2)planet.Position - obstacle;
        planet.Position += (Vector3)(apart.Normalized * Math.Clamp(clearance - apart.Magnitude, 0, GiveWaySpeed * Time.Delta));
    }
}
