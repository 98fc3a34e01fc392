using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Lists the planets that the child is steering for; one that merely drifts past gives way, so that the ship hides none of its foods.
/// Arrivals are measured from its object, which trails the ship: the distance check cannot see what is very near.
/// </summary>
public sealed class ShipRadar : Script
{
    private const float ConeDegrees = 28, NearestAim = 300, FarthestAim = 480, LookAhead = 1300, Leeway = 8;
    private const float ClearOfShip = 640, ClearOfPlanet = 700, GiveWaySpeed = 800;

    // Degrees off the straight course. All are below 90, so that a detour still brings the ship nearer.
    private static readonly float[] Detours = [0, 20, -20, 40, -40, 60, -60];

    private Var<bool> steering = new();
    private Var<Vector3> direction = new();
    private ArrayVar<SceneObject?> flying = new(), ahead = new();

    /// <summary>A point of the view to hold: towards the nearest right planet, or onward while none is about, round wrong ones.</summary>
    public Vector2 Aim
    {
        get
        {
            var number = Globals.Get<int>("SPACE_TRIP/number");
            var places = flying.Transforms().ToLookup(planet => planet.FoodHolder()?.ChildCount == number, each => (Vector2)each.Position);
            var onward = (direction.Value == Vector3.Zero ? Vector2.Right : (Vector2)direction.Value) * LookAhead;
            var way = places[true].DefaultIfEmpty(onward).MinBy(place => place.Magnitude);
            var inTheWay = places[false].Where(place => place.Magnitude < MathF.Min(way.Magnitude, LookAhead));
            var clear = Detours.Select(degrees => FoodShapes.RotateV2(way, degrees))
                .FirstOrDefault(course => inTheWay.All(place => Vector2.Angle(course, place) > ConeDegrees + Leeway), way);
            return clear.Normalized * Math.Clamp(way.Magnitude, NearestAim, FarthestAim);
        }
    }

    public void ShowTheWay() => Hints.Next(() => Hint.Stroke(Aim / 2, Aim));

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
        foreach (var planet in flying.Items)
        {
            if (!planet || !steering.Value) continue;
            if (IsSteeredFor(planet.Transform)) ahead.Items.Add(planet);
            else GiveWay(planet.Transform, Vector2.Zero, ClearOfShip);
            foreach (var other in flying.Items)
                if (other && other != planet) GiveWay(planet.Transform, other.Transform.Position, ClearOfPlanet);
        }
    }

    private bool IsSteeredFor(Transform planet) => direction.Value != Vector3.Zero && planet.FoodHolder()?.ChildCount > 0
        && Vector2.Angle(direction.Value, planet.Position) <= ConeDegrees;

    private static void GiveWay(Transform planet, Vector2 obstacle, float clearance)
    {
        var apart = (Vector2)planet.Position - obstacle;
        planet.Position += (Vector3)(apart.Normalized * Math.Clamp(clearance - apart.Magnitude, 0, GiveWaySpeed * Time.Delta));
    }
}
