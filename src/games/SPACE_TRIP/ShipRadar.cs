using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Finds the planet to which the child is steering. All other planets give way to the ship, so that the ship does not cover their foods.
/// The ship stays near the world's origin, and the planets drift past it.
/// </summary>
public sealed class ShipRadar : Script
{
    /// <summary>
    /// The child can choose a planet that lies within this angle of the ship's direction. At the start, a rough pull is enough, because a
    /// ship that stands has at most one planet on either side.
    /// </summary>
    private const float ChoiceDegrees = 22, StartDegrees = 40;

    /// <summary>A chosen planet stays chosen within this angle of the ship's direction.</summary>
    private const float KeptDegrees = 45;

    /// <summary>When the ship's direction turns by more than this, the child chooses anew.</summary>
    private const float NewCourseDegrees = 8;

    private const float NearestAim = 300, FarthestAim = 480, FarBehind = -9000;
    private const float ClearOfShip = 640, ClearOfPlanet = 700, GiveWaySpeed = 800;

    /// <summary>After each flight the child can look around for this long before the hint hand comes.</summary>
    private const float SecondsToLookAround = 4;

    /// <summary>
    /// A planet is only reported as sighted if its middle lies less than 100 units outside the view. Then a good part of the planet can be
    /// seen.
    /// </summary>
    private const float SightingMargin = 100;

    private const float SearchSeconds = 1.2f;

    /// <summary>A finger has moved on once it has moved by this share of the window's height.</summary>
    private const float MovedOn = 0.1f;

    /// <summary>The beacon stands this much above or below the place of a planet. In a narrow window there is no room for more.</summary>
    private const float BeaconRise = 80;

    /// <summary>A star to fly to when no planet with the right number of foods is near.</summary>
    public SceneObject beacon = null!;

    /// <summary>While the ship stands, this moves a planet to each side of the ship, so that the child can count the foods.</summary>
    private readonly PlanetBerths berths = new();

    /// <summary>The graph sets steering while the child steers the ship, and ending while the ship stops and stands.</summary>
    private Var<bool> steering = new(), ending = new();

    /// <summary>
    /// The graph reads these. The first is true while a finger is down that has not steered the ship yet. The second is true when a planet
    /// has come into sight during a flight.
    /// </summary>
    private Var<bool> pressed = new(), sighted = new();

    /// <summary>The seconds of flight that the ship still has to slow down. It is 0 when the ship stands.</summary>
    private Var<float> ramp = new();

    /// <summary>The number of foods on a right planet.</summary>
    private Var<int> number = new();
    private Var<Vector3> direction = new();

    /// <summary>The planet that the ship reached last.</summary>
    private Var<SceneObject?> met = new();

    /// <summary>The planets that drift past the ship.</summary>
    private ArrayVar<SceneObject?> flying = new();

    /// <summary>Holds only the chosen planet, so that the ship can reach no other planet.</summary>
    private ArrayVar<SceneObject?> ahead = new();

    /// <summary>The direction in which the child began to steer. It is null while nobody steers.</summary>
    private Vector2? course;

    /// <summary>The planet to which the child is steering, if there is one.</summary>
    private SceneObject? chosen;

    /// <summary>The wrong planet that was last shown together with the beacon.</summary>
    private Transform? lastShown;

    /// <summary>Where the finger last steered the ship, in pixels. It is null for a new finger.</summary>
    private Vector2? steeredTo;

    /// <summary>True from showing the beacon until the ship sets out.</summary>
    private bool beckoning;

    /// <summary>-1 if the beacon stands on the left side of the ship, and 1 if it stands on the right side.</summary>
    private float beaconSide;

    /// <summary>
    /// -1 or 1. The beacon stands high and low in turn. At the same place after a flight, it would look as if the ship had not moved.
    /// </summary>
    private int beaconHeight = 1;

    /// <summary>Until this time the child looks around after a flight, and needs no hint.</summary>
    private double looksUntil;

    /// <summary>How many seconds the child must still fly around before a right planet is brought into sight.</summary>
    private float searchLeft;

    /// <summary>
    /// The point where the child should hold the finger. It lies towards the beacon, or towards the nearest right planet if no beacon is
    /// shown.
    /// </summary>
    public Vector2 Aim
    {
        get
        {
            var goal = beckoning ? null : Nearest(IsRight);
            Vector2 way = (goal ?? beacon.Transform).Position;
            return way.Normalized * Math.Clamp(way.Magnitude, NearestAim, FarthestAim);
        }
    }

    public void ShowTheWay() => Hints.Next(() => Time.Now < looksUntil ? null : Hint.Stroke(Aim / 2, Aim));

    /// <summary>
    /// Shows the child two ways to fly on: a right planet and a wrong planet on the two sides of the ship, or the beacon and a wrong
    /// planet.
    /// </summary>
    public void OfferAChoice()
    {
        if (berths.Taken || beckoning) return;
        var right = NearestAhead(IsRight);
        var isSearching = searchLeft > 0;
        // While the child still has to search, a planet that is out of sight is not offered.
        if (isSearching && right && !IsInSight(right)) right = null;
        if (right) OfferBoth(right);
        else Beckon();
    }

    /// <summary>Puts the two planets with which a flight begins on either side of the ship.</summary>
    public void FitIntoView()
    {
        var planets = flying.Transforms();
        var side = MathF.CopySign(1, planets[0].Position.x);
        foreach (var (i, planet) in planets.Index()) planet.Position = PlanetBerths.PlaceFor(planet, i == 0 ? side : -side);
        berths.Bring(planets[0], planets.ElementAtOrDefault(1), side);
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
        ramp = Globals.Find<float>("SPACE_TRIP/ramp")!;
        direction = Globals.Find<Vector3>("SPACE_TRIP/direction")!;
        number = Globals.Find<int>("SPACE_TRIP/number")!;
        met = Globals.Find<SceneObject?>("SPACE_TRIP/met")!;
        flying = (ArrayVar<SceneObject?>)Globals.Find("SPACE_TRIP/flying")!;
        ahead = (ArrayVar<SceneObject?>)Globals.Find("SPACE_TRIP/ahead")!;

        static Var<bool> Flag(string name) => Globals.Find<bool>($"SPACE_TRIP/{name}")!;
    }

    protected override void OnEnable() => Screen.Resized += berths.Refit;
    protected override void OnDisable() => Screen.Resized -= berths.Refit;

    protected override void OnLateUpdate()
    {
        // JW_SPA_ArrayDistanceCheck finds no planet that is nearer to this object than LeastDistance. So this object stays behind the ship
        // by that distance, and a planet right at the ship is found.
        Transform.Position = direction.Value * -JW_SPA_ArrayDistanceCheck.LeastDistance;
        pressed.Value = IsFingerNew();
        if (beckoning && steering.Value) SetOut();
        // The beacon's place depends on the window, which can change at any time.
        if (beckoning) PlaceBeacon();

        Choose();
        if (steering.Value && !chosen) searchLeft -= Time.Delta;
        ahead.Clear();
        if (ending.Value)
        {
            berths.Step(flying.Items, shipStands: ramp.Value <= 0);
            return;
        }
        // A planet that has been taken out of flight cannot be reached.
        if (chosen && flying.Items.Contains(chosen)) ahead.Items.Add(chosen);
        looksUntil = Time.Now + SecondsToLookAround;
        berths.Stop();
        if (chosen) MoveIntoTheWay(chosen.Transform);
        ClearTheWay();
    }

    /// <summary>
    /// True while a finger is down that has not steered yet. A finger that has steered counts as new when it moves on after the ship has
    /// stopped, because then the child is still pulling the ship to a planet. A finger on the ship does not show yet where to fly.
    /// </summary>
    private bool IsFingerNew()
    {
        Vector2 finger = InputMT.mousePosition;
        // A quick tap can begin and end in the same frame.
        var held = InputMT.GetMouseButton() || InputMT.GetMouseButtonDown();
        var hasMovedOn = steeredTo is { } last && Vector2.Distance(finger, last) > Screen.Height * MovedOn;
        if (!held || hasMovedOn) steeredTo = null;
        if (held && steering.Value) steeredTo = finger;
        return held && steeredTo == null && !ReadHelm.IsFingerOnShip;
    }

    private void OfferBoth(Transform right)
    {
        var side = SideFor(right);
        berths.Bring(right, NearestAhead(planet => IsWrong(planet) && !WouldCross(planet)), side);

        // Bring moves the right planet to this side of the ship, and the wrong planet to the other side. A wrong planet that is already in
        // sight on this side would have to cross the view.
        bool WouldCross(Transform planet) => IsInSight(planet) && planet.Position.x * side > 0;
    }

    /// <summary>
    /// Shows the beacon on one side of the ship and a wrong planet on the other side. The child can count the planet's foods and fly on to
    /// the beacon. Each time, another planet is shown.
    /// </summary>
    private void Beckon()
    {
        lastShown = NearestAhead(planet => IsWrong(planet) && planet != lastShown);
        // A planet in sight stays on its side. Any other planet comes from behind, so that the beacon stands ahead of the ship.
        var planetSide = lastShown && IsInSight(lastShown) ? SideFor(lastShown) : -MathF.CopySign(1, direction.Value.x);
        berths.Bring(lastShown, opposite: null, planetSide);
        beaconSide = -planetSide;
        beaconHeight = -beaconHeight;
        StateMachine.Send(beacon, "Beacon/Show");
        beckoning = true;
    }

    private void PlaceBeacon() =>
        beacon.Transform.Position = PlanetBerths.PlaceFor(beacon.Transform, beaconSide) + Vector3.Up * (beaconHeight * BeaconRise);

    /// <summary>
    /// Hides the beacon, and sends wrong planets that are out of sight far away. <see cref="JW_SPA_Paralax"/> then has room for new
    /// planets.
    /// </summary>
    private void SetOut()
    {
        beckoning = false;
        // Who roughly follows the beacon has searched enough.
        if (OffCourse(beacon.Transform) < StartDegrees) searchLeft = 0;
        StateMachine.Send(beacon, "Beacon/Hide");
        foreach (var planet in flying.Transforms().Where(planet => !IsRight(planet) && !IsInSight(planet)))
            planet.Position = planet.Position with { x = FarBehind };
    }

    /// <summary>
    /// Finds the planet that the child has chosen. A planet is chosen only if its middle was in view when the child began to steer towards
    /// it. Any other planet only sets <see cref="sighted"/> when it comes into sight.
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
        var hasTurned = course is { } oldCourse && Vector2.Angle(oldCourse, direction.Value) > NewCourseDegrees;
        if (course == null || InputMT.GetMouseButtonDown() || hasTurned)
        {
            course = (Vector2)direction.Value;
            chosen = NearestToCourse(margin: 0, berths.Taken ? StartDegrees : ChoiceDegrees);
        }
        if (chosen && OffCourse(chosen.Transform) > KeptDegrees) chosen = null;
        sighted.Value = !chosen && NearestToCourse(SightingMargin, ChoiceDegrees);
    }

    private SceneObject? NearestToCourse(float margin, float degrees)
    {
        SceneObject? nearest = null;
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

    /// <summary>The ship only flies where the finger pulls it, so a planet beside its way comes to meet it.</summary>
    private void MoveIntoTheWay(Transform planet)
    {
        Vector2 way = direction.Value.Normalized;
        var onTheWay = way * Vector2.Dot(way, planet.Position);
        planet.Position = Vector3.MoveTowards(planet.Position, new(onTheWay.x, onTheWay.y, planet.Position.z), GiveWaySpeed * Time.Delta);
    }

    private void ClearTheWay()
    {
        foreach (var planet in flying.Items)
        {
            if (!planet) continue;
            if (planet != chosen) GiveWay(planet.Transform, Vector2.Zero, ClearOfShip);
            foreach (var other in flying.Items)
                if (other && other != planet) GiveWay(planet.Transform, other.Transform.Position, ClearOfPlanet);
        }
    }

    private Transform? Nearest(Func<Transform, bool> fits) => flying.Transforms().Where(fits).MinBy(planet => planet.Position.Magnitude);

    /// <summary>The ship has flown away from what lies behind it, so the child gets to see something new if possible.</summary>
    private Transform? NearestAhead(Func<Transform, bool> fits) =>
        Nearest(planet => fits(planet) && Vector3.Dot(direction.Value, planet.Position) >= 0) ?? Nearest(fits);

    private float OffCourse(Transform planet) => Vector2.Angle(direction.Value, planet.Position);
    private bool IsRight(Transform planet) => planet.FoodHolder()?.ChildCount == number.Value;
    private bool IsWrong(Transform planet) => HasFoods(planet) && !IsRight(planet) && planet.SceneObject != met.Value;
    private static bool HasFoods(Transform planet) => planet.FoodHolder()?.ChildCount > 0;
    private static bool IsInSight(Transform planet) => planet.IsInView(PlanetBerths.Radius);

    /// <summary>A planet in sight stays on its side of the ship. Any other planet can come to either side.</summary>
    private static float SideFor(Transform planet) => IsInSight(planet) ? MathF.CopySign(1, planet.Position.x) : Rng.Pick([-1, 1]);

    private static void GiveWay(Transform planet, Vector2 obstacle, float clearance)
    {
        var apart = (Vector2)planet.Position - obstacle;
        planet.Position += (Vector3)(apart.Normalized * Math.Clamp(clearance - apart.Magnitude, 0, GiveWaySpeed * Time.Delta));
    }
}
