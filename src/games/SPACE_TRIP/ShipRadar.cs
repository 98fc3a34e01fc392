using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Finds the planet that the child is steering for. A planet that merely drifts past gives way, so that the ship hides none of its foods.
/// Arrivals are measured from the radar's own object. It trails the ship, since the distance check cannot see what is very near.
/// </summary>
public sealed class ShipRadar : Script
{
    private const float ConeDegrees = 28, ChoiceDegrees = 22, NewCourseDegrees = 8, NearestAim = 300, FarthestAim = 480, FarBehind = -9000;
    private const float ClearOfShip = 640, ClearOfPlanet = 700, GiveWaySpeed = 800, SightingMargin = 100, CountingMargin = -240;
    private const float SearchSeconds = 1.2f;

    /// <summary>A star that shows where to fly on while no right planet has been found.</summary>
    public SceneObject beacon = null!;

    private readonly PlanetBerths berths = new();
    private Var<bool> steering = new(), ending = new(), pressed = new(), sighted = new();
    private Var<int> number = new();
    private Var<Vector3> direction = new();
    private Var<SceneObject?> met = new();
    private ArrayVar<SceneObject?> flying = new(), ahead = new();

    /// <summary>The direction in which the child chose, and the planet that she chose by it; both are null while nothing steers.</summary>
    private Vector2? course;
    private SceneObject? chosen;

    /// <summary>The wrong planet that came with the beacon last.</summary>
    private Transform? lastShown;

    /// <summary>True once the finger that is down has steered, until it lifts.</summary>
    private bool fingerHasFlown;

    /// <summary>True from showing the beacon until the ship sets out.</summary>
    private bool beckoning;

    /// <summary>The seconds of flight without a goal that are left before a right planet is brought from out of sight.</summary>
    private float searchLeft;

    /// <summary>A point of the view to hold: towards the beacon, or else the nearest right planet.</summary>
    public Vector2 Aim
    {
        get
        {
            var goal = beckoning ? null : Nearest(IsRight);
            Vector2 way = (goal ?? beacon.Transform).Position;
            return way.Normalized * Math.Clamp(way.Magnitude, NearestAim, FarthestAim);
        }
    }

    public void ShowTheWay() => Hints.Next(() => Hint.Stroke(Aim / 2, Aim));

    /// <summary>Brings something to fly to on each side of the ship, unless a right planet can be counted where it is.</summary>
    public void OfferAChoice()
    {
        if (berths.Moving || beckoning) return;
        var right = Nearest(IsRight);
        var isSearching = searchLeft > 0;
        // As long as the child has to search, a planet out of sight is none to offer.
        if (isSearching && right && !IsNear(right)) right = null;
        if (!right) Beckon();
        else if (!right.IsInView(CountingMargin)) OfferBoth(right);
    }

    /// <summary>Puts the two planets with which a flight begins on either side of the ship.</summary>
    public void FitIntoView()
    {
        var planets = flying.Transforms();
        var side = MathF.CopySign(1, planets[0].Position.x);
        foreach (var (i, planet) in planets.Index()) planet.Position = PlanetBerths.PlaceFor(planet, i == 0 ? side : -side);
    }

    /// <summary>Sends the planets far away, so that the next right one has to be looked for.</summary>
    public void ClearTheSky()
    {
        foreach (var planet in flying.Transforms()) planet.Position = planet.Position with { x = FarBehind };
        searchLeft = SearchSeconds;
    }

    protected override void OnWake()
    {
        steering = Flag("steering");
        ending = Flag("ending");
        pressed = Flag("pressed");
        sighted = Flag("sighted");
        direction = Globals.Find<Vector3>("SPACE_TRIP/direction")!;
        number = Globals.Find<int>("SPACE_TRIP/number")!;
        met = Globals.Find<SceneObject?>("SPACE_TRIP/met")!;
        flying = (ArrayVar<SceneObject?>)Globals.Find("SPACE_TRIP/flying")!;
        ahead = (ArrayVar<SceneObject?>)Globals.Find("SPACE_TRIP/ahead")!;

        static Var<bool> Flag(string name) => Globals.Find<bool>($"SPACE_TRIP/{name}")!;
    }

    protected override void OnLateUpdate()
    {
        Transform.Position = direction.Value * -JW_SPA_ArrayDistanceCheck.Nearest;
        var held = InputMT.GetMouseButton();
        fingerHasFlown = held && (fingerHasFlown || steering.Value);
        pressed.Value = held && !fingerHasFlown;
        if (beckoning && steering.Value) SetOut();

        ahead.Clear();
        Choose();
        if (steering.Value && !chosen) searchLeft -= Time.Delta;
        if (ending.Value) berths.Step(flying.Items);
        else ClearTheWay();
    }

    private void OfferBoth(Transform right)
    {
        var side = SideOf(right);
        berths.Bring(right, Nearest(planet => IsWrong(planet) && !WouldCross(planet)), side);

        // A planet that is in sight on the same side would have to cross behind the ship.
        bool WouldCross(Transform planet) => IsNear(planet) && planet.Position.x * side > 0;
    }

    /// <summary>Brings one planet to count and pass by, another at each stop, and the beacon opposite.</summary>
    private void Beckon()
    {
        lastShown = Nearest(planet => IsWrong(planet) && planet != lastShown);
        // The beacon stays ahead, unless the planet has come up there.
        var side = lastShown && IsNear(lastShown) ? SideOf(lastShown) : -MathF.CopySign(1, direction.Value.x);
        berths.Bring(lastShown, opposite: null, side);
        beacon.Transform.Position = PlanetBerths.PlaceFor(beacon.Transform, -side);
        StateMachine.Send(beacon, "Beacon/Show");
        beckoning = true;
    }

    /// <summary>Wrong planets out of sight make room: the drift brings no new ones while many are near.</summary>
    private void SetOut()
    {
        beckoning = false;
        StateMachine.Send(beacon, "Beacon/Hide");
        foreach (var planet in flying.Transforms().Where(planet => !IsRight(planet) && !IsNear(planet)))
            planet.Position = planet.Position with { x = FarBehind };
    }

    /// <summary>
    /// A planet is an answer only if it was in sight and pointed at when the course was set; a later one is just sighted.
    /// </summary>
    private void Choose()
    {
        if (!steering.Value || direction.Value == Vector3.Zero)
        {
            course = null;
            chosen = null;
            sighted.Value = false;
            return;
        }
        if (course is not { } set || InputMT.GetMouseButtonDown() || Vector2.Angle(set, direction.Value) > NewCourseDegrees)
        {
            course = (Vector2)direction.Value;
            chosen = NearestToCourse(PlanetBerths.Radius);
        }
        if (chosen && OffCourse(chosen.Transform) > ConeDegrees) chosen = null;
        sighted.Value = !chosen && NearestToCourse(SightingMargin);
    }

    private SceneObject? NearestToCourse(float margin)
    {
        SceneObject? nearest = null;
        var degrees = ChoiceDegrees;
        foreach (var planet in flying.Items)
        {
            if (!planet || !HasFoods(planet.Transform) || !planet.Transform.IsInView(margin)) continue;
            var off = OffCourse(planet.Transform);
            if (off > degrees) continue;
            nearest = planet;
            degrees = off;
        }
        return nearest;
    }

    private void ClearTheWay()
    {
        berths.Stop();
        foreach (var planet in flying.Items)
        {
            if (!planet) continue;
            if (planet == chosen) ahead.Items.Add(planet);
            else GiveWay(planet.Transform, Vector2.Zero, ClearOfShip);
            foreach (var other in flying.Items)
                if (other && other != planet) GiveWay(planet.Transform, other.Transform.Position, ClearOfPlanet);
        }
    }

    private Transform? Nearest(Func<Transform, bool> fits) => flying.Transforms().Where(fits).MinBy(planet => planet.Position.Magnitude);
    private float OffCourse(Transform planet) => Vector2.Angle(direction.Value, planet.Position);
    private bool IsRight(Transform planet) => planet.FoodHolder()?.ChildCount == number.Value;
    private bool IsWrong(Transform planet) => HasFoods(planet) && !IsRight(planet) && planet.SceneObject != met.Value;
    private static float SideOf(Transform planet) => IsNear(planet) ? MathF.CopySign(1, planet.Position.x) : Rng.Pick([-1, 1]);
    private static bool HasFoods(Transform planet) => planet.FoodHolder()?.ChildCount > 0;
    private static bool IsNear(Transform planet) => planet.IsInView(PlanetBerths.Radius);

    private static void GiveWay(Transform planet, Vector2 obstacle, float clearance)
    {
        var apart = (Vector2)planet.Position - obstacle;
        planet.Position += (Vector3)(apart.Normalized * Math.Clamp(clearance - apart.Magnitude, 0, GiveWaySpeed * Time.Delta));
    }
}
