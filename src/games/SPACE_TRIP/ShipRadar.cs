using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Finds the planet that the child is steering for; one that merely drifts past gives way, so that the ship hides none of its foods.
/// Arrivals are measured from its object, which trails the ship: the distance check cannot see what is very near.
/// </summary>
public sealed class ShipRadar : Script
{
    private const float ConeDegrees = 28, ChoiceDegrees = 22, NewCourseDegrees = 8, NearestAim = 300, FarthestAim = 480;
    private const float ClearOfShip = 640, ClearOfPlanet = 700, GiveWaySpeed = 800, PlanetRadius = 380, FarthestBerth = 860;

    // Degrees off the straight course. All are below 90, so that a detour still brings the ship nearer.
    private static readonly float[] Detours = [0, 20, -20, 40, -40, 60, -60];

    public SceneObject arrows = null!, signpost = null!;

    private Var<bool> steering = new();
    private Var<int> number = new();
    private Var<Vector3> direction = new();
    private ArrayVar<SceneObject?> flying = new(), ahead = new();
    private Vector2? course;
    private SceneObject? chosen;

    /// <summary>A point of the view to hold: towards the nearest right planet, or onward while none is about, round wrong ones.</summary>
    public Vector2 Aim
    {
        get
        {
            var planets = flying.Transforms();
            var goal = planets.Where(IsRight).OrderByDescending(IsNear).ThenBy(planet => planet.Position.Magnitude).FirstOrDefault();
            var onward = direction.Value == Vector3.Zero ? Vector2.Right : (Vector2)direction.Value;
            var way = goal ? (Vector2)goal.Position : onward * FarthestAim;
            if (!goal || !IsNear(goal)) way = Detours.Select(degrees => FoodShapes.RotateV2(way, degrees)).MaxBy(Clearance);
            return way.Normalized * Math.Clamp(way.Magnitude, NearestAim, FarthestAim);

            float Clearance(Vector2 detour) =>
                planets.Where(IsNear).Select(planet => Vector2.Angle(detour, planet.Position)).Append(ConeDegrees).Min();
        }
    }

    private static Vector2 HalfView => Camera.Main?.HalfView() ?? Vector2.Zero;

    public void ShowTheWay()
    {
        var found = flying.Transforms().Exists(planet => IsRight(planet) && IsInView(planet, margin: 0));
        (arrows.ActiveSelf, signpost.ActiveSelf) = (found, !found);
        signpost.Transform.Rotation = Quaternion.Euler(0, 0, Vector2.Heading(Aim));
        Hints.Next(() => Hint.Stroke(Aim / 2, Aim));
    }

    /// <summary>Puts the first two planets on either side of the ship, where the window cuts neither.</summary>
    public void FitIntoView()
    {
        var planets = flying.Transforms();
        var x = MathF.Min(HalfView.x - PlanetRadius, FarthestBerth);
        // A narrow window has room for them only below the ship's rim.
        var berth = new Vector2(MathF.CopySign(x, planets[0].Position.x), x < ClearOfPlanet ? -PlanetRadius : 0);
        foreach (var (i, planet) in planets.Index()) planet.Position = new(i == 0 ? berth.x : -berth.x, berth.y, planet.Position.z);
    }

    protected override void OnWake()
    {
        direction = Globals.Find<Vector3>("SPACE_TRIP/direction")!;
        steering = Globals.Find<bool>("SPACE_TRIP/steering")!;
        number = Globals.Find<int>("SPACE_TRIP/number")!;
        flying = (ArrayVar<SceneObject?>)Globals.Find("SPACE_TRIP/flying")!;
        ahead = (ArrayVar<SceneObject?>)Globals.Find("SPACE_TRIP/ahead")!;
    }

    protected override void OnLateUpdate()
    {
        Transform.Position = direction.Value * -JW_SPA_ArrayDistanceCheck.Nearest;
        ahead.Clear();
        if (steering.Value && direction.Value != Vector3.Zero) ClearTheWay(SteeredFor());
        else course = null;
    }

    /// <summary>A wrong planet counts only if it was in sight and pointed at when the course was set: else it was no answer.</summary>
    private SceneObject? SteeredFor()
    {
        if (course is not { } set || Vector2.Angle(set, direction.Value) > NewCourseDegrees)
            (course, chosen) = ((Vector2)direction.Value, NearestToCourse(ChoiceDegrees, rightOnly: false));
        return chosen && OffCourse(chosen.Transform) <= ConeDegrees ? chosen : NearestToCourse(ConeDegrees, rightOnly: true);
    }

    private SceneObject? NearestToCourse(float degrees, bool rightOnly)
    {
        SceneObject? nearest = null;
        foreach (var planet in flying.Items)
        {
            if (!planet || !IsNear(planet.Transform) || rightOnly && !IsRight(planet.Transform)) continue;
            if (OffCourse(planet.Transform) is var off && off <= degrees) (nearest, degrees) = (planet, off);
        }
        return nearest;
    }

    private void ClearTheWay(SceneObject? goal)
    {
        foreach (var planet in flying.Items)
        {
            if (!planet) continue;
            if (planet == goal) ahead.Items.Add(planet);
            else GiveWay(planet.Transform, Vector2.Zero, ClearOfShip);
            foreach (var other in flying.Items)
                if (other && other != planet) GiveWay(planet.Transform, other.Transform.Position, ClearOfPlanet);
        }
    }

    private float OffCourse(Transform planet) => Vector2.Angle(direction.Value, planet.Position);
    private bool IsRight(Transform planet) => planet.FoodHolder()?.ChildCount == number.Value;
    private static bool IsNear(Transform planet) => planet.FoodHolder()?.ChildCount > 0 && IsInView(planet, PlanetRadius);

    private static bool IsInView(Transform planet, float margin) =>
        MathF.Abs(planet.Position.x) < HalfView.x + margin && MathF.Abs(planet.Position.y) < HalfView.y + margin;

    private static void GiveWay(Transform planet, Vector2 obstacle, float clearance)
    {
        var apart = (Vector2)planet.Position - obstacle;
        planet.Position += (Vector3)(apart.Normalized * Math.Clamp(clearance - apart.Magnitude, 0, GiveWaySpeed * Time.Delta));
    }
}
