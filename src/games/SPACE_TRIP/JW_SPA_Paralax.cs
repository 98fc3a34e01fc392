using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Moves scenery and planets against the ship's direction. Things that the ship has left behind appear ahead of it again. The action does
/// not finish.
/// </summary>
[AlsoNamed("MoveSpaceScenery")]
public sealed class JW_SPA_Paralax : MachineAction
{
    private const float Margin = 0.1f, PlanetsInFront = 200;

    /// <summary>Scenery up to this distance from the middle counts as in sight. A distance of 1 is the edge of the view.</summary>
    private const float InSight = 1.5f;

    /// <summary>A planet for which there is no room appears this many times farther away than usual.</summary>
    private const float FarAway = 2.5f;
    private const int MostVisibleForRecycling = 4, Attempts = 15;

    /// <summary>The scenery. An object whose name contains "Paralax" consists of particle streams.</summary>
    public ArrayVar<SceneObject?> posibleObj = new();

    /// <summary>
    /// In spite of the name, these are the planets. At first, the first <see cref="planetCount"/> are in flight, and the others wait for
    /// their turn.
    /// </summary>
    public ArrayVar<SceneObject?> posibleEffects = new();

    /// <summary>Gets the planets in flight whenever one of them is replaced.</summary>
    public ArrayVar<SceneObject?> activePlanetsGO = new();
    public Var<Vector3> direction = Vector3.Zero;

    /// <summary>The least and the greatest number of scenery objects that drift. Without a value, all of them drift.</summary>
    public Var<int> minViewerObj = new(), maxViewerObj = new();
    public Var<int> planetCount = 6;

    /// <summary>
    /// The speeds in units per frame. They are multiplied by <see cref="startTime"/>, which grows at the start of a flight.
    /// </summary>
    public Var<float> minParalaxSpeed = 5f, maxParalaxSpeed = 11f, minPlanetSpeed = 18f, maxPlanetSpeed = 18f;

    /// <summary>
    /// The speed of the particle streams. It is negative, so the streams move against the direction, as everything else does.
    /// </summary>
    public Var<float> minParticleParalaxSpeed = -420f;
    public Var<float> startTime = 1f;

    /// <summary>How far from the middle scenery appears and disappears. A distance of 1 is the edge of the view.</summary>
    public Var<float> creationDistance = 1.7f;

    /// <summary>How far from the middle planets appear and disappear. A distance of 1 is the edge of the view.</summary>
    public Var<float> distance = 1.9f;

    /// <summary>A planet appears only where all other planets are farther away than this.</summary>
    public Var<float> planetDistance = 860f;
    public Var<float> angleToPlanetCreation = 26f, zPos = 200f;

    /// <summary>When set, the planets stop and the scenery drifts out.</summary>
    public Var<bool> back = false;

    /// <summary>The scenery that drifts, and the planets in flight.</summary>
    private List<Drifter> props = [], activePlanets = [];

    /// <summary>The planets that wait for their turn.</summary>
    private List<Transform> planets = [];
    private Transform? camera;

    /// <summary>The z of the foremost place for planets.</summary>
    private float PlanetFront => zPos.Value - PlanetsInFront;

    public override void Enter()
    {
        if (Camera.Main is not { } view) return;
        camera = view.Transform;
        var scenery = posibleObj.Transforms();
        // If all scenery is in sight at first, none of it drifts, for old scenes.
        var drifts = props.Count > 0 || invisibleObjectDetect(scenery);
        var most = maxViewerObj.Or(scenery.Count);
        var taken = drifts ? Rng.Range(minViewerObj.Or(most), most + 1) : 0;
        props = [.. scenery.Take(taken).Select(thing => new Drifter(thing, PropSpeed()) { Streams = StreamsOf(thing) })];

        // Planets that are in flight already, because the state is entered again, stay in flight.
        var inFlight = activePlanets.Select(planet => planet.Thing).ToList();
        var all = posibleEffects.Transforms().OrderByDescending(inFlight.Contains).ToList();
        planets = [.. all.Skip(planetCount.Value)];
        // The first planets fly at the speed of large planets, whatever their size is, for old scenes.
        activePlanets =
            [.. all.Take(planetCount.Value).Select(planet => new Drifter(planet, PlanetSpeed(1)) { Depth = Rng.Range(50, 150) })];
    }

    public override void Update()
    {
        if (back.Value)
        {
            foreach (var prop in props) DriftOut(prop);
            return;
        }

        // Without a direction, there is no place ahead of the ship where things could appear.
        if (direction.Value == Vector3.Zero) return;
        // The graph may destroy a planet, for example when its foods have left it.
        planets.RemoveAll(static planet => !planet);
        var mayRecycle = activePlanets.Count(IsStillHere) <= MostVisibleForRecycling && planets.Count > 0;
        // A planet in flight only moves together with the scenery object that has the same index, for old scenes.
        for (var i = 0; i < props.Count; i++)
        {
            var planet = i < activePlanets.Count ? activePlanets[i] : null;
            if (mayRecycle && planet != null && !IsStillHere(planet))
            {
                var isNearShip = Recycle(planet);
                // In each frame, at most one planet appears near the ship.
                if (isNearShip) mayRecycle = false;
            }
            if (!isVisible(props[i].Thing, creationDistance.Value + Margin))
            {
                // The planet stands still while its scenery object takes a new place.
                Respawn(props[i]);
                continue;
            }
            Scroll(props[i]);
            if (planet != null) Move(planet, PlanetFront + planet.Depth);
        }
    }

    private bool invisibleObjectDetect(List<Transform> scenery) => scenery.Exists(thing => !isVisible(thing, InSight));

    private bool IsStillHere(Drifter planet) => planet.Thing && isVisible(planet.Thing, distance.Value + Margin);

    private bool isVisible(Transform thing, float factor)
    {
        var apart = thing.Position - camera!.Position;
        // The game never leaves this state, so the window may have changed its size since Enter.
        var halfView = OuterSpace.HalfView;
        return MathF.Abs(apart.x) <= halfView.x * factor && MathF.Abs(apart.y) <= halfView.y * factor;
    }

    private void Scroll(Drifter prop)
    {
        if (prop.Streams == null) Move(prop, zPos.Value);
        else prop.Blow(startTime.Value == 0 ? Vector2.Zero : (Vector2)direction.Value * minParticleParalaxSpeed.Value);
    }

    /// <summary>Moves all kinds of scenery, even the particle streams that <see cref="Scroll"/> leaves in their place.</summary>
    private void DriftOut(Drifter prop)
    {
        Move(prop, zPos.Value);
        prop.Blow(Vector2.Zero);
    }

    private void Move(Drifter drifter, float z) =>
        drifter.Thing.Position = (drifter.Thing.Position - direction.Value * (drifter.Speed * startTime.Value)) with { z = z };

    private void Respawn(Drifter prop)
    {
        prop.Thing.Position = Ahead(Rng.Range(-40, 40), creationDistance.Value) with { z = zPos.Value };
        prop.Thing.Rotation = Quaternion.Euler(0, 0, Rng.Range(0, 360));
        prop.Speed = PropSpeed();
    }

    /// <summary>
    /// Replaces a planet by a waiting planet, which appears ahead of the ship. Returns true if the new planet is near the ship, and false
    /// if there was no room, so that the planet is far away.
    /// </summary>
    private bool Recycle(Drifter slot)
    {
        var next = Rng.Pick(planets);
        planets.Remove(next);
        planets.Add(slot.Thing);
        foreach (var eye in Lookers.Below(slot.Thing.SceneObject)) eye.Enabled = false;
        foreach (var eye in Lookers.Below(next.SceneObject)) eye.Enabled = true;
        slot.Thing = next;
        slot.Speed = PlanetSpeed(next.LocalScale.x);
        activePlanetsGO.Set(activePlanets.Select(planet => planet.Thing.SceneObject));

        if (FindRoom(slot) is { } place)
        {
            // The planet appears at the very front. It goes back to its own depth when Update moves it.
            next.Position = place with { z = PlanetFront };
            return true;
        }
        // Far away, the planet cannot be seen. Update sets its z later.
        next.Position = PlanetPlace(FarAway) with { z = next.Position.z };
        return false;
    }

    private Vector3? FindRoom(Drifter slot)
    {
        for (var attempt = 0; attempt < Attempts; attempt++)
        {
            var place = PlanetPlace(Rng.Range(0.9f, 1.05f));
            if (!activePlanets.Exists(other => other != slot && IsNear(other, place))) return place;
        }
        return null;
    }

    /// <summary>The place counts as lying at the z 0, for old scenes.</summary>
    private bool IsNear(Drifter planet, Vector3 place) =>
        Vector3.Distance(planet.Thing.Position, place with { z = 0 }) <= planetDistance.Value;

    private Vector3 PlanetPlace(float factor) =>
        Ahead(Rng.Range(-angleToPlanetCreation.Value, angleToPlanetCreation.Value), distance.Value * factor);

    /// <summary>A place ahead of the ship. The ship and the camera stay near the origin, so the place is measured from there.</summary>
    private Vector3 Ahead(float angle, float halfViews)
    {
        var way = FoodShapes.RotateV2(direction.Value, angle);
        return Vector2.Scale(way * halfViews, OuterSpace.HalfView);
    }

    private float PropSpeed() => Rng.Range(minParalaxSpeed.Value, maxParalaxSpeed.Value);

    private float PlanetSpeed(float scale)
    {
        // The smaller a planet is, the faster it moves.
        var haste = scale switch { < 0.6f => 1.25f, < 0.8f => 1.15f, _ => 1 };
        return Rng.Range(minPlanetSpeed.Value, maxPlanetSpeed.Value) * haste;
    }

    private static Particles?[]? StreamsOf(Transform prop) =>
        prop.Name.Contains("Paralax") ? [.. prop.Children.Select(layer => layer.FirstBelow()?.GetComponent<Particles>())] : null;

    private sealed class Drifter(Transform thing, float speed)
    {
        public Transform Thing { get; set; } = thing;
        public float Speed { get; set; } = speed;

        /// <summary>How far a planet lies behind the foremost place for planets.</summary>
        public int Depth { get; init; }
        public Particles?[]? Streams { get; init; }

        /// <summary>
        /// Sets the velocity of the streams. Each stream is faster than the one before, so that it seems to be nearer. The given velocity
        /// lies between those of the first and the second stream.
        /// </summary>
        public void Blow(Vector2 velocity)
        {
            for (var i = 0; i < Streams?.Length; i++) Streams[i]?.VelocityOverLife = velocity * ((i + 1) / 1.5f);
        }
    }
}
